/*
 * Draws the card that heads a count: its place, start and status, a bar for the batches counted so
 * far, and a way to the adjustment where there is one. It keeps no state and derives the progress
 * from the lines at each render, so typed quantities don't move the bar before they are saved into
 * the count.
 */
import { ProgressBar } from '@/charts/ProgressBar';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { TableChip } from '@/components/display/TableChip';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useT } from '@/i18n/useLanguage';

import { COUNT_STATUS, isUncounted, type StockCount } from './count';
import { momentText } from '../stockTexts';

interface CountProgressProps {
  count: StockCount;
  onOpenAdjustment: (id: string) => void;
}

/** Where and since when it is counted, and how far that has come. */
export function CountProgress({ count, onOpenAdjustment }: CountProgressProps) {
  const t = useT();
  const { locationName, startedAt, status, adjustmentId, lines } = count;
  const total = lines.length;
  const counted = total - lines.filter(isUncounted).length;
  // With 4 lines and 1 uncounted the bar gets 0.75, and it turns to success at 4 of 4. The checks
  // for a total above 0 keep an empty count from dividing by zero or looking finished.
  return (
    <AppCard
      title={locationName}
      subtitle={t('stock.counts.started', { when: momentText(startedAt) })}
      right={<TableChip size="md" table={COUNT_STATUS} value={status} />}
    >
      <ProgressBar
        value={total > 0 ? counted / total : 0}
        tone={total > 0 && counted === total ? 'success' : 'primary'}
        label={t('stock.counts.batchesCounted', { counted, total })}
      />
      {status === 'Open' && <InfoNote compact>{t('stock.counts.countNow')}</InfoNote>}
      {adjustmentId && (
        <AppButton
          variant="secondary"
          title={t('stock.counts.openAdjustment')}
          onPress={() => onOpenAdjustment(adjustmentId)}
          testID="count-adjustment"
        />
      )}
    </AppCard>
  );
}
