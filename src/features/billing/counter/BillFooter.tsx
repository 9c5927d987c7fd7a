/*
 * Stacks what belongs below the lines of the bill: the prescription card, the details and the
 * server's messages. Each part reads the bill for itself, and this one merely decides which of
 * them are drawn.
 */
import { StyleSheet, View } from 'react-native';

import { useStore } from '@/data/useStore';
import { spacing } from '@/theme/tokens';

import { BillDetails } from './BillDetails';
import { PrescriptionCard } from './PrescriptionCard';
import { useCounter } from './useCounter';
import { showsPrescription } from '../bill/bill';
import { QuoteMessages } from '../quote/QuoteMessages';

interface BillFooterProps {
  /** The messages stand elsewhere where there is room beside the bill. */
  hasMessages: boolean;
}

/** What stands below the lines of the bill. */
export function BillFooter({ hasMessages }: BillFooterProps) {
  // The prescription card doesn't wait for lines; details and messages do, as there is nothing to
  // price on an empty bill.
  const { bills } = useCounter();
  const hasLines = useStore(bills, ({ shown }) => shown.lines.length > 0);
  const hasPrescriptionCard = useStore(bills, ({ shown }) => showsPrescription(shown));
  return (
    <View style={styles.footer}>
      {hasPrescriptionCard && <PrescriptionCard />}
      {hasLines && <BillDetails />}
      {hasLines && hasMessages && <QuoteMessages />}
    </View>
  );
}

const styles = StyleSheet.create({
  footer: { gap: spacing.lg, paddingTop: spacing.lg },
});
