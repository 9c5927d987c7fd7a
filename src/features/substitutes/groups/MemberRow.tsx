/*
 * Turns one group member into a list row whose chips point out what matters for a replacement:
 * schedule, prescription, missing composition data and deactivation. Conditions that don't hold
 * leave false in an array, which is filtered before drawing.
 */
import { StatusChip, type StatusMeta } from '@/components/display/StatusChip';
import type { StatusTone } from '@/components/display/statusTone';
import { ListRow } from '@/components/lists/ListRow';
import { SCHEDULES, type Schedule } from '@/features/catalog/products/schedules';
import { metaLine } from '@/format/words';
import { useT } from '@/i18n/useLanguage';

import type { GroupMember } from './substitutionGroup';
import { dosageFormLabel, releaseLabel } from '../compositions/compositionTexts';

/** Their sales go into a register. */
const STRICT: Partial<Record<Schedule, StatusTone>> = { ScheduleX: 'error', ScheduleH1: 'warning' };

interface MemberRowProps {
  member: GroupMember;
  onPress: () => void;
}

/** A product of a group, with all that matters when it replaces another. */
export function MemberRow({ member, onPress }: MemberRowProps) {
  const t = useT();
  const { productId, name, composition, structuredComposition, dosageForm, releaseType, schedule } = member;
  const marks: (StatusMeta | false)[] = [
    schedule !== 'NotScheduled' && { label: SCHEDULES[schedule], tone: STRICT[schedule] ?? 'neutral' },
    member.requiresPrescription && { label: t('substitutes.groups.prescription'), tone: 'info' },
    !structuredComposition && { label: t('substitutes.groups.noComposition'), tone: 'warning' },
    !member.isActive && { label: t('substitutes.groups.deactivated'), tone: 'neutral' },
  ];
  const chips = marks.filter((mark) => mark !== false);

  return (
    <ListRow
      chevron
      leading={{ icon: 'pill', tone: 'teal' }}
      title={name}
      titleLines={4}
      description={structuredComposition || composition}
      descriptionLines={3}
      meta={metaLine(dosageForm && dosageFormLabel(dosageForm), releaseLabel(releaseType))}
      below={chips.length > 0 && chips.map((chip) => <StatusChip key={chip.label} size="sm" {...chip} />)}
      onPress={onPress}
      testID={`group-member-${productId}`}
    />
  );
}
