import { Fragment } from 'react';
import { StyleSheet } from 'react-native';

import { MoneyText } from '@/components/display/MoneyText';
import { Text } from '@/components/display/Text';
import { useResponsive } from '@/components/layout/useResponsive';
import { useStore } from '@/data/useStore';
import { formatExpiry } from '@/format/expiry';
import { formatInr, formatQuantity } from '@/format/money';
import { localizeWord } from '@/i18n/serverWords';
import type { Translate } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { isPrescriptionReady } from '../bill/prescriptionNeeds';
import { useCounter } from '../counter/useCounter';
import { DimWhenOutdated } from '../quote/DimWhenOutdated';
import type { QuoteLine } from '../quote/saleQuote';

interface LineBatchesProps {
  batches: readonly QuoteLine[];
  /** The server doesn't sell it so. */
  isRefused: boolean;
  testID: string;
}

/** The batches that a line will be sold from, so that the right packs are taken off the shelf. */
export function LineBatches({ batches, isRefused, testID }: LineBatchesProps) {
  const t = useT();
  const { colors, fonts } = useAppTheme();
  const { sizeClass, isLow, fontScale } = useResponsive();
  const isReady = useStore(useCounter().bills, ({ shown }) => isPrescriptionReady(shown));
  const isToBePriced = isReady && !isRefused && batches.length === 0;
  const look = { variant: 'bodyMedium', style: { color: colors.onSurfaceVariant } } as const;
  // A new line keeps the room for its batch, or it would grow below the edge of the list. While the bill waits for its
  // prescription no batch comes, and the doctor's name has to be in sight.
  const captionLines = sizeClass === 'compact' && !isLow ? 2 : 1;
  const minHeight = isToBePriced ? captionLines * fonts.bodyMedium.lineHeight * fontScale : 0;
  return (
    <DimWhenOutdated style={[styles.batches, { minHeight }]}>
      {batches.map((batch) => (
        <Fragment key={`${batch.batchId} ${batch.locationId}`}>
          <Text {...look}>{batchCaption(t, batch)}</Text>
          {batch.locationName && !batch.atDefaultLocation && (
            <Text {...look} testID={`${testID}-location-${batch.batchId}`}>
              {t('billing.line.location', { location: batch.locationName })}
            </Text>
          )}
        </Fragment>
      ))}
    </DimWhenOutdated>
  );
}

/** "Batch A12 · Exp 03/27 · 2 Strip × ₹42.00 − ₹4.20". */
function batchCaption(t: Translate, batch: QuoteLine): string {
  const { batchNumber, expiryDate, quantity, saleUnitName, unitPrice, discount } = batch;
  const price = `${formatQuantity(quantity)} ${localizeWord('unit', saleUnitName)} × ${formatInr(unitPrice)}`;
  return [
    t('billing.line.batch', { batch: batchNumber }),
    t('billing.line.exp', { expiry: formatExpiry(expiryDate) }),
    discount > 0 ? `${price} − ${formatInr(discount)}` : price,
  ].join(' · ');
}

/** What one line costs, as far as the server has said. */
export function LineAmount({ batches }: Pick<LineBatchesProps, 'batches'>) {
  if (batches.length === 0) return null;
  const amount = batches.reduce((sum, { net }) => sum + (Number(net) || 0), 0);
  return (
    <DimWhenOutdated>
      <MoneyText size="title" align="right" amount={amount} />
    </DimWhenOutdated>
  );
}

const styles = StyleSheet.create({
  batches: { flexGrow: 1, flexShrink: 1, gap: spacing.xs / 2 },
});
