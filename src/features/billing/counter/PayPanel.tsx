import { StyleSheet } from 'react-native';

import { AppCard } from '@/components';
import { useKeyboardCramped } from '@/components/layout/useKeyboard';
import { spacing } from '@/theme/tokens';

import { PayableSummary, type PayableSummaryProps } from './PayableSummary';
import { QuoteMessages } from './QuoteMessages';
import { TakePayment } from './TakePayment';

/** Keeps the amount and the way to the payment beside the search of a tablet. */
export function PayPanel(summary: PayableSummaryProps) {
  const isCramped = useKeyboardCramped();
  if (isCramped) return null;
  return (
    <AppCard style={styles.panel}>
      <QuoteMessages />
      <PayableSummary {...summary} />
      <TakePayment />
    </AppCard>
  );
}

const styles = StyleSheet.create({ panel: { marginTop: spacing.md } });
