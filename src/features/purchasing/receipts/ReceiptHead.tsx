import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { MoneyText } from '@/components/display/MoneyText';
import { ReconciliationPill } from '@/components/display/ReconciliationPill';
import { SilentIcon } from '@/components/display/SilentIcon';
import { SuccessMark } from '@/components/display/SuccessMark';
import { TableChip } from '@/components/display/TableChip';
import { Text } from '@/components/display/Text';
import { useCrowded } from '@/components/layout/useCrowded';
import { formatBusinessDate } from '@/format/dates';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { RECEIPT_STATUS, type GoodsReceipt } from './goodsReceipt';

interface ReceiptHeadProps {
  receipt: GoodsReceipt;
  wasPostedHere: boolean;
  onOpenOrder?: (orderId: string) => void;
}

/** Whose bill it is, what it comes to, and whether that is what is printed on it. */
export function ReceiptHead({ receipt, wasPostedHere, onOpenOrder }: ReceiptHeadProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const isCrowded = useCrowded();
  const quiet = { color: colors.onSurfaceVariant };
  const { number, status, supplierName, purchaseOrderId, purchaseOrderNumber, notes } = receipt;

  return (
    <AppCard
      title={supplierName}
      subtitle={t('purchasing.receipts.invoiceLine', {
        number: receipt.supplierInvoiceNumber,
        date: formatBusinessDate(receipt.supplierInvoiceDate),
      })}
      right={<TableChip size="md" table={RECEIPT_STATUS} value={status} />}
    >
      {(number || purchaseOrderNumber) && (
        <View style={styles.row}>
          {number && (
            <View style={styles.number}>
              {!isCrowded && <SilentIcon icon="pound" size={18} {...quiet} />}
              <Text variant="bodyLarge">{number}</Text>
            </View>
          )}
          {purchaseOrderId && purchaseOrderNumber && onOpenOrder && (
            <AppButton
              variant="tonal"
              size="sm"
              icon="clipboard-text-outline"
              title={purchaseOrderNumber}
              accessibilityLabel={t('purchasing.receipts.openOrder', { number: purchaseOrderNumber })}
              onPress={() => onOpenOrder(purchaseOrderId)}
              testID="receipt-order"
            />
          )}
        </View>
      )}
      <View>
        <Text variant="bodyMedium" style={quiet}>
          {t('purchasing.receipts.totalWithGst')}
        </Text>
        <View style={styles.row}>
          <MoneyText symbolScale size="headline" amount={receipt.total} testID="receipt-total" />
          <SuccessMark visible={wasPostedHere} label={t('purchasing.receiptStatus.posted')} />
        </View>
      </View>
      <ReconciliationPill
        difference={receipt.difference}
        invoiceTotal={receipt.supplierInvoiceTotal}
        differenceTestID="receipt-difference"
      />
      <Text variant="bodyMedium" style={quiet}>
        {t('purchasing.receipts.into', {
          location: receipt.receivingLocationName,
          supply: t(
            receipt.supplyType === 'IntraState'
              ? 'purchasing.receipts.sameState'
              : 'purchasing.receipts.otherState',
          ),
        })}
      </Text>
      {notes && <Text variant="bodyLarge">{notes}</Text>}
    </AppCard>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.md },
  number: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
});
