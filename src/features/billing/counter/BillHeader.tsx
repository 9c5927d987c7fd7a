import { StyleSheet, View } from 'react-native';

import { AppButton, SectionHeader } from '@/components';
import { useStore } from '@/data/useStore';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

import { CustomerRow } from './CustomerRow';
import { OpenBillsRow } from './OpenBillsRow';
import { useCounter } from './useCounter';
import { showsPrescription } from '../bill/bill';

interface BillHeaderProps {
  onPickCustomer: () => void;
  /** Only where prescriptions can be read. */
  onReadPrescription?: () => void;
}

/** What stands above the lines of the bill. */
export function BillHeader({ onPickCustomer, onReadPrescription }: BillHeaderProps) {
  const t = useT();
  const canSell = useAuth().can('sales.create');
  const { bills, changeBill, clearWithUndo } = useCounter();
  const customer = useStore(bills, ({ shown }) => shown.customer);
  const count = useStore(bills, ({ shown }) => shown.lines.length);
  const hasPrescriptionCard = useStore(bills, ({ shown }) => showsPrescription(shown));

  return (
    <View style={styles.header}>
      {canSell && <OpenBillsRow />}
      {canSell && (
        <CustomerRow
          customer={customer}
          onPick={onPickCustomer}
          onRemove={() => changeBill(() => ({ customer: null }))}
        />
      )}
      {onReadPrescription && !hasPrescriptionCard && (
        <AppButton
          variant="secondary"
          icon="file-document-outline"
          title={t('billing.counter.readRx')}
          accessibilityHint={t('billing.counter.readRxHint')}
          onPress={onReadPrescription}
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
