/*
 * Draws the top of a receipt in two cards. The first has the supplier, the status, the linked
 * order, the total and how that total compares with the printed one; the second folds away how the
 * total splits into taxable value and taxes. All amounts come from the receipt as they are, and
 * the only sum made here is the GST of the second card's subtitle. The one piece of state is
 * whether that card is open; opening the order is left to the caller.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { ChartLegend } from '@/charts/ChartLegend';
import type { ChartSegment } from '@/charts/shares/series';
import { StackedBar } from '@/charts/StackedBar';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { AmountRow } from '@/components/display/AmountRow';
import { MoneyText } from '@/components/display/MoneyText';
import { ReconciliationPill } from '@/components/display/ReconciliationPill';
import { SilentIcon } from '@/components/display/SilentIcon';
import { SuccessMark } from '@/components/display/SuccessMark';
import { TableChip } from '@/components/display/TableChip';
import { Text } from '@/components/display/Text';
import { useCrowded } from '@/components/layout/useCrowded';
import { DisclosureSection } from '@/components/lists/DisclosureSection';
import { formatBusinessDate } from '@/format/dates';
import { formatInr, sumOfRupees } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { RECEIPT_STATUS, type GoodsReceipt } from './goodsReceipt';

interface ReceiptHeadProps {
  receipt: GoodsReceipt;
  /**
   * Turns on the success mark beside the total; the status chip doesn't depend on it.
   */
  wasPostedHere: boolean;
  /**
   * Left out when the order can't be opened; the order's button is then not drawn.
   */
  onOpenOrder?: (orderId: string) => void;
}

/** The supplier, total and GST of a receipt, and whether its total is the one printed on the bill. */
export function ReceiptHead({ receipt, wasPostedHere, onOpenOrder }: ReceiptHeadProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // In a crowded layout the icon before the receipt number is dropped to leave the text more room.
  const isCrowded = useCrowded();
  // Serves in two ways: spread into the icon as its `color` prop, and given to texts as a style.
  const quiet = { color: colors.onSurfaceVariant };
  // The receipt's number and its order may both be missing, and then their row isn't drawn at all.
  // The order button needs the order's id to open it and its number as the title.
  const { number, status, supplierName, purchaseOrderId, purchaseOrderNumber, notes } = receipt;

  return (
    <>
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
      <ReceiptTaxes receipt={receipt} />
    </>
  );
}

/** What of the bill is GST. */
function ReceiptTaxes({ receipt }: { receipt: GoodsReceipt }) {
  const t = useT();
  // Starts closed, so at first only the subtitle with the taxable value and the GST is seen.
  const [isOpen, setIsOpen] = useState(false);
  const { taxableTotal, cgstTotal, sgstTotal, igstTotal, cessTotal, supplierInvoiceTotal } = receipt;
  // All four taxes are added whatever the supply type, and cess counts as GST here: 90 CGST, 90
  // SGST, 0 IGST and 10 cess give 190. The same two texts fill the subtitle and the bar's spoken
  // label, so both name the same amounts.
  const amounts = {
    taxable: formatInr(taxableTotal),
    gst: formatInr(sumOfRupees([cgstTotal, sgstTotal, igstTotal, cessTotal])),
  };
  // Within a state the tax is split into CGST and SGST; any other supply type shows IGST alone.
  // The first tax has the same colour either way.
  const ofStates: ChartSegment[] =
    receipt.supplyType === 'IntraState'
      ? [
          { key: 'cgst', label: 'CGST', value: cgstTotal, color: 'chart2' },
          { key: 'sgst', label: 'SGST', value: sgstTotal, color: 'chart3' },
        ]
      : [{ key: 'igst', label: 'IGST', value: igstTotal, color: 'chart2' }];
  // The bar and its legend are both fed from this list, which keeps their order and colours alike.
  // Cess joins only when there is some, so that a bill without it has no empty legend entry.
  const segments: ChartSegment[] = [
    { key: 'taxable', label: t('purchasing.receipts.taxable'), value: taxableTotal, color: 'chart1' },
    ...ofStates,
    ...(cessTotal > 0
      ? [{ key: 'cess', label: 'Cess', value: cessTotal, color: 'chart4' } satisfies ChartSegment]
      : []),
  ];

  // The last two rows test with `Boolean`, because a bare 0 before `&&` would itself be rendered,
  // and React Native doesn't allow a number outside a text. A negative rounding such as -0.4 still
  // counts as present and is shown.
  return (
    <AppCard>
      <DisclosureSection
        title={t('purchasing.receipts.taxDetails')}
        subtitle={t('purchasing.receipts.taxSummary', amounts)}
        icon="percent-outline"
        expanded={isOpen}
        onToggle={setIsOpen}
        keepMounted={false}
        testID="receipt-tax"
      >
        <StackedBar
          segments={segments}
          valueType="inr"
          accessibilityLabel={t('purchasing.receipts.taxSpoken', amounts)}
        />
        <ChartLegend items={segments} format="inr" />
        {Boolean(receipt.roundOff) && (
          <AmountRow label={t('purchasing.receipts.roundOff')} amount={receipt.roundOff} />
        )}
        {Boolean(supplierInvoiceTotal) && (
          <AmountRow label={t('purchasing.receipts.invoiceTotal')} amount={supplierInvoiceTotal} />
        )}
      </DisclosureSection>
    </AppCard>
  );
}

/**
 * Rows wrap, so a long number and the order button, or a large total and its mark, can take two
 * lines on a narrow screen.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.md },
  number: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
});
