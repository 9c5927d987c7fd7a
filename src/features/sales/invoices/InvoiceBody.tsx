/*
 * Shows the content of a bill in cards: the lines sold, the sums with their taxes, and the
 * payments. Each card takes the whole invoice and picks its fields from it; the amounts are shown
 * as the bill carries them and are not added up again. The only state is whether the tax details
 * are open. `Payments` turns each payment into a text and leaves the row to `PaymentLine`, which
 * can also be used on its own.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { AmountRow } from '@/components/display/AmountRow';
import { IconBadge } from '@/components/display/IconBadge';
import { MoneyText } from '@/components/display/MoneyText';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { DisclosureSection } from '@/components/lists/DisclosureSection';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { paymentIcon } from '@/features/setup/paymentMethods/paymentMethod';
import { formatQuantity } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import { lineText, paymentText } from './invoiceTexts';
import type { SalesInvoice } from './salesInvoice';

interface BillPartProps {
  invoice: SalesInvoice;
}

/** What was sold, batch by batch. */
export function InvoiceItems({ invoice: { lines, status } }: BillPartProps) {
  // The chip counts `returnedUnits`, which are base units and not packs: when 5 units of a strip
  // of 10 have come back, it says 5 and not 0.5. A cancelled bill keeps its lines, with the
  // amounts struck through.
  const t = useT();
  return (
    <ListGroup title={t('invoices.detail.items', { count: lines.length })}>
      {lines.map((line) => (
        <ListRow
          key={line.lineNumber}
          title={line.productName}
          description={lineText(line)}
          descriptionLines={3}
          trailing={
            <>
              <MoneyText size="title" amount={line.net} strike={status === 'Cancelled'} />
              {line.returnedUnits > 0 && (
                <StatusChip
                  size="sm"
                  tone="warning"
                  label={t('invoices.detail.returned', { quantity: formatQuantity(line.returnedUnits) })}
                />
              )}
            </>
          }
          testID={`invoice-line-${line.lineNumber}`}
        />
      ))}
    </ListGroup>
  );
}

/** How the sum came about. */
export function InvoiceTotals({ invoice }: BillPartProps) {
  const t = useT();
  // The taxes start folded, and start so again whenever the card is mounted anew.
  const [showsTaxes, setShowsTaxes] = useState(false);
  // `IntraState` shows CGST and SGST, and every other supply type shows IGST. `roundOff` is
  // compared with 0 rather than checked for being positive, so that rounding down gets its row
  // too.
  const { payable, creditAmount, roundOff, supplyType, cgstTotal, sgstTotal, igstTotal } = invoice;
  // A bill without a delivery charge counts as 0, which hides the row. The rate needs no default,
  // as it is used only in that row.
  const { deliveryCharge = 0, deliveryRatePercent: rate } = invoice;
  return (
    <AppCard title={t('invoices.detail.billDetails')}>
      {deliveryCharge > 0 && (
        <AmountRow label={t('billing.delivery.chargeRow', { rate })} amount={deliveryCharge} />
      )}
      <AmountRow
        strong
        label={t('invoices.detail.total')}
        amount={payable}
        strike={invoice.status === 'Cancelled'}
      />
      {creditAmount > 0 && (
        <AmountRow label={t('invoices.detail.onCredit')} amount={creditAmount} tone="warning" />
      )}
      <DisclosureSection
        title={t('invoices.detail.taxDetails')}
        expanded={showsTaxes}
        onToggle={setShowsTaxes}
        testID="invoice-taxes"
      >
        <AmountRow label={t('invoices.detail.taxable')} amount={invoice.taxableTotal} />
        {supplyType === 'IntraState' ? (
          <>
            <AmountRow label="CGST" amount={cgstTotal} />
            <AmountRow label="SGST" amount={sgstTotal} />
          </>
        ) : (
          <AmountRow label="IGST" amount={igstTotal} />
        )}
        {roundOff !== 0 && <AmountRow label={t('invoices.detail.roundOff')} amount={roundOff} />}
      </DisclosureSection>
    </AppCard>
  );
}

/** How it was paid; a bill that is all on credit has no payments. */
export function Payments({ invoice: { payments } }: BillPartProps) {
  const t = useT();
  // This comes after `useT` because hooks have to run in the same order on every render. Without
  // it, a card with a title and no rows would appear.
  if (payments.length === 0) return null;
  return (
    <AppCard title={t('invoices.detail.payments')}>
      {payments.map((payment, index) => (
        <PaymentLine key={index} kind={payment.kind} text={paymentText(payment)} />
      ))}
    </AppCard>
  );
}

interface PaymentLineProps {
  kind: string;
  /**
   * Shown as it is, so the caller formats the amount beforehand.
   */
  text: string;
  testID?: string;
}

/** One payment of a bill, told apart by its kind's icon. */
export function PaymentLine({ kind, text, testID }: PaymentLineProps) {
  return (
    <View style={styles.row}>
      <IconBadge icon={paymentIcon(kind)} size={32} />
      <Text variant="bodyLarge" style={styles.text} testID={testID}>
        {text}
      </Text>
    </View>
  );
}

/**
 * The text takes the width that the icon leaves and wraps within it. The row is at least 40 high,
 * though the badge measures only 32.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.md, minHeight: 40 },
  text: { flex: 1 },
});
