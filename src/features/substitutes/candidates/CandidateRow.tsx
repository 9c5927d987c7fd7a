import type { ReactElement } from 'react';

import { StatusChip } from '@/components/display/StatusChip';
import { useResponsive } from '@/components/layout/useResponsive';
import { ListRow } from '@/components/lists/ListRow';
import { metaLine } from '@/format/words';
import { useT } from '@/i18n/useLanguage';

import { expiryText, mrpText, stockText } from './candidateTexts';
import { flagChips, sourceChips, type SubstituteCandidate } from './substitute';

interface CandidateRowProps {
  candidate: SubstituteCandidate;
  onPress?: () => void;
  /** Stands at the end of the row. */
  action?: ReactElement;
  testID?: string;
}

/** A product that could replace another: what is in it, what is there of it, and what to mind. */
export function CandidateRow({ candidate, onPress, action, testID }: CandidateRowProps) {
  const t = useT();
  const { productId, name, manufacturerName, composition } = candidate;
  // At the end of a phone's row the action would leave the texts a third of it.
  const isActionBelow = useResponsive().sizeClass === 'compact';
  const below = [...flagChips(t, candidate), ...sourceChips(t, candidate)].map(({ key, ...chip }) => (
    <StatusChip key={key} size="sm" {...chip} />
  ));
  return (
    <ListRow
      leading={{ icon: 'pill', tone: 'teal' }}
      title={name}
      description={metaLine(manufacturerName, composition)}
      descriptionLines={3}
      meta={metaLine(stockText(candidate), mrpText(candidate), expiryText(candidate))}
      below={isActionBelow && action ? [...below, action] : below.length > 0 && below}
      trailing={isActionBelow ? undefined : action}
      chevron={Boolean(onPress)}
      onPress={onPress}
      testID={testID ?? `substitute-${productId}`}
    />
  );
}
