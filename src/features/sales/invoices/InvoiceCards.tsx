/*
 * Builds the cards in which a bill is read: a notice after saving, a head with customer, day and
 * status, the lines sold, the totals and the payments. Apart from the notice, which needs no data,
 * the cards get the same `invoice` and derive their look from it. A cancelled bill therefore has
 * its amounts struck through in the head, the lines and the total without a flag being passed
 * around. The wording of lines and payments comes from `invoiceTexts`, and only the tax section
 * holds state.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { AmountRow } from '@/components/display/AmountRow';
import { RecordName } from '@/components/display/Heading';
import { IconBadge } from '@/components/display/IconBadge';
import { MoneyText } from '@/components/display/MoneyText';
import { SilentIcon } from '@/components/display/SilentIcon';
import { StatusChip } from '@/components/display/StatusChip';
import { SuccessMark } from '@/components/display/SuccessMark';
import { Text, Words } from '@/components/display/Text';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { DisclosureSection } from '@/components/lists/DisclosureSection';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { paymentIcon } from '@/features/setup/paymentMethods/paymentMethod';
import { formatBusinessDate, formatTime } from '@/format/dates';
import { formatQuantity } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { openScreen } from '@/navigation/openScreen';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { InvoiceStatusChip } from './InvoiceStatusChip';
import { lineText, paymentText, withoutTitle } from './invoiceTexts';
import type { SalesInvoice } from './salesInvoice';

/** Says that a bill was saved, and leads the cashier to the next one. */
export function JustSaved() {
  // The button opens billing with `pop`, React Navigation's option for going back to a screen that
  // is already in the stack instead of putting another one on top. That keeps saved bills from
  // piling up behind the next one.
  const t = useT();
  return (
    <AppCard variant="tonal" tone="success">
      <View style={styles.row}>
        <SuccessMark label={t('invoices.detail.savedMark')} style={styles.mark} />
        <Text role="heading" variant="titleMedium" style={styles.filling}>
          {t('invoices.detail.billSaved')}
        </Text>
        <AppButton
          title={t('invoices.detail.nextBill')}
          onPress={() => openScreen('Sections', { screen: 'Billing' }, { pop: true })}
          testID="invoice-next-bill"
        />
      </View>
    </AppCard>
  );
}

interface InvoiceHeadProps {
  invoice: SalesInvoice;
  /** Whether to show the number of the bill, where the screen's title doesn't say it. */
  withNumber: boolean;
}

/** The customer, day, total and status of a bill. */
export function InvoiceHead({ invoice, withNumber }: InvoiceHeadProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // What is missing is treated in different ways. Without a GSTIN or a patient, the chip or the
  // row is left out; without a customer name, the chip says that it was a walk-in sale. The doctor
  // appears only along with a patient and without the title, so "Dr. Anagha Sohoni" is written
  // "Anagha Sohoni", and a missing doctor becomes a dash.
  const { number, status, creditAmount, payable, invoiceDate, createdAt, patientName, customerGstin } =
    invoice;
  // Strikes the total through and brings the banner with the reason, or with a text that none was
  // given. The total isn't set to 0: the head still tells what the bill came to.
  const isCancelled = status === 'Cancelled';
  // Empty parts are dropped before joining. If the time comes out empty, the date stands alone,
  // with no dot trailing behind it.
  const moment = [formatBusinessDate(invoiceDate), formatTime(createdAt)].filter(Boolean).join(' · ');
  return (
    <AppCard>
      {withNumber && <RecordName>{number}</RecordName>}
      <View style={[styles.row, styles.wrapping]}>
        <Words>
          <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
            {moment}
          </Text>
        </Words>
        <InvoiceStatusChip status={status} creditAmount={creditAmount} />
      </View>
      <MoneyText
        fit
        symbolScale
        size="headline"
        amount={payable}
        strike={isCancelled}
        testID="invoice-payable"
      />
      <View style={styles.chips}>
        <StatusChip
          icon="account-outline"
          label={invoice.customerName ?? t('invoices.detail.walkIn')}
          testID="invoice-customer"
        />
        {customerGstin && <StatusChip label={`GSTIN ${customerGstin}`} />}
      </View>
      {patientName && (
        <View style={styles.row}>
          <SilentIcon icon="prescription" size={20} color={colors.onSurfaceVariant} />
          <Text variant="bodyMedium" style={styles.filling}>
            {t('invoices.detail.patient', {
              patient: patientName,
              doctor: withoutTitle(invoice.doctorName),
            })}
          </Text>
        </View>
      )}
      {isCancelled && (
        <InlineBanner
          tone="neutral"
          message={t('invoices.detail.cancelledBanner', {
            reason: invoice.cancelReason ?? t('invoices.detail.noReason'),
          })}
        />
      )}
    </AppCard>
  );
}

interface BillPartProps {
  invoice: SalesInvoice;
}

/** What was sold, batch by batch. */
export function InvoiceItems({ invoice: { lines, status } }: BillPartProps) {
  // Rows are keyed by the number of the line and not by the product, because a product sold from
  // two batches takes two lines with the same name. The chip for returned goods belongs to its own
  // line, so a bill can have it on some lines and not on others.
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

/** The sums that make up the total of a bill. */
export function InvoiceTotals({ invoice }: BillPartProps) {
  const t = useT();
  // Held here and not by the parent, so opening the taxes renders only this card again.
  const [showsTaxes, setShowsTaxes] = useState(false);
  // The credit is listed below the total and not taken off it: a bill of ₹21.00 with ₹16.00 on
  // credit shows both sums. The taxes depend on `supplyType`: a sale within the state is split
  // into CGST and SGST, and anything else has the single IGST row.
  const { payable, creditAmount, roundOff, supplyType, cgstTotal, sgstTotal, igstTotal } = invoice;
  // With no charge on the bill, the default of 0 fails the check below and no delivery row
  // appears.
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

/** The payments of a bill; one that is all on credit has none. */
export function Payments({ invoice: { payments } }: BillPartProps) {
  const t = useT();
  // Must stay below `useT`, since a hook may not be skipped on some renders. The rows further down
  // use the index as key, because two payments of a bill can be of the same kind; that works as
  // long as the rows hold no state.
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
  /**
   * Only picks the icon; what the payment is called has to be in `text`.
   */
  kind: string;
  text: string;
  /**
   * Lands on the text and not on the row, so a test that looks it up can read the wording
   * directly.
   */
  testID?: string;
}

/** One payment of a bill, told apart by its kind's icon. */
export function PaymentLine({ kind, text, testID }: PaymentLineProps) {
  return (
    <View style={styles.payment}>
      <IconBadge icon={paymentIcon(kind)} size={32} />
      <Text variant="bodyLarge" style={styles.filling} testID={testID}>
        {text}
      </Text>
    </View>
  );
}

/**
 * `filling` gives a text the rest of the row, so that a long one wraps instead of pushing its
 * neighbour out. `wrapping` lets the status chip drop below the date on a narrow screen, with a
 * smaller gap between the two lines. `mark` makes the success mark follow the row's own centring.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  wrapping: { flexWrap: 'wrap', rowGap: spacing.xs },
  filling: { flex: 1 },
  mark: { alignSelf: 'auto' },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  payment: { flexDirection: 'row', alignItems: 'center', gap: spacing.md, minHeight: 40 },
});
