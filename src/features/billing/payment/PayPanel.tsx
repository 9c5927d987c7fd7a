/*
 * Stacks the quote's messages, the amount and the payment button in one card, and reports how much
 * of the bottom that card covers.
 */
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { useBottomCover } from '@/components/layout/useBottomCover';
import { useKeyboardCramped } from '@/components/layout/useKeyboard';
import { useMeasured } from '@/components/layout/useMeasured';
import { layout, spacing } from '@/theme/tokens';

import { PayableSummary, type PayableSummaryProps } from './PayableSummary';
import { TakePayment } from './PayButton';
import { QuoteMessages } from '../quote/QuoteMessages';

/** Keeps the amount and the way to the payment beside the search of a tablet. */
export function PayPanel(summary: PayableSummaryProps) {
  const isCramped = useKeyboardCramped();
  const [height = 0, measureHeight] = useMeasured('height');
  // Runs before the return below, so that the hidden card reports 0 and the hooks keep their
  // order. While the card is shown, its measured height plus the gutter counts.
  useBottomCover(isCramped ? 0 : height + layout.gutterTablet);

  if (isCramped) return null;
  return (
    <View onLayout={measureHeight} style={styles.panel}>
      <AppCard>
        <QuoteMessages />
        <PayableSummary {...summary} />
        <TakePayment />
      </AppCard>
    </View>
  );
}

const styles = StyleSheet.create({ panel: { marginTop: spacing.md } });
