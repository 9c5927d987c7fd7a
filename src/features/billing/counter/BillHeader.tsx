/*
 * Stacks what belongs above the lines of the bill: an unanswered sale, the customer, the button to
 * read a prescription, and the heading with the number of lines and the way to clear them. The
 * user's rights and the state of the bill on screen decide which of these are drawn.
 */
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { useStore } from '@/data/useStore';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import { CustomerRow } from './CustomerRow';
import { useCounter } from './useCounter';
import { useOpener } from './useDialogs';
import { useSellingRights } from './useSellingRights';
import { showsPrescription } from '../bill/bill';
import { UnansweredSale } from '../payment/UnansweredSale';

/** What stands above the lines of the bill. */
export function BillHeader() {
  const t = useT();
  const reading = useOpener('prescription');
  // The two rights are asked separately: someone may be allowed to read prescriptions without
  // being allowed to sell, and then sees the button but no customer.
  const { canSell, canReadPrescriptions } = useSellingRights();
  const { bills, clearWithUndo } = useCounter();
  const count = useStore(bills, ({ shown }) => shown.lines.length);
  // The footer draws the prescription card on this same condition, so the button gives way as soon
  // as the card is there.
  const hasPrescriptionCard = useStore(bills, ({ shown }) => showsPrescription(shown));

  return (
    <View style={styles.header}>
      <UnansweredSale />
      {canSell && <CustomerRow />}
      {canReadPrescriptions && !hasPrescriptionCard && (
        <AppButton
          {...reading}
          variant="secondary"
          icon="file-document-outline"
          title={t('billing.counter.readRx')}
          accessibilityHint={t('billing.counter.readRxHint')}
          testID="billing-read-rx"
        />
      )}
      {count > 0 && (
        <SectionHeader
          title={t('billing.counter.itemsHeader', { count })}
          action={{ label: t('billing.counter.clear'), onPress: clearWithUndo, testID: 'billing-clear' }}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  header: { gap: spacing.md, paddingBottom: spacing.sm },
});
