/*
 * Draws the top of an invoice page: a card that confirms a sale just made and leads to the next
 * bill, and a head card with date, status, amount, customer and prescription details. Both only
 * render what they are given and keep no state. The head card takes everything from the invoice
 * passed in, so a cancelled or reloaded invoice changes its look without further steps.
 */
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { RecordName } from '@/components/display/Heading';
import { MoneyText } from '@/components/display/MoneyText';
import { SilentIcon } from '@/components/display/SilentIcon';
import { StatusChip } from '@/components/display/StatusChip';
import { SuccessMark } from '@/components/display/SuccessMark';
import { Text, Words } from '@/components/display/Text';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { formatBusinessDate, formatTime } from '@/format/dates';
import { useT } from '@/i18n/useLanguage';
import { openScreen } from '@/navigation/openScreen';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { InvoiceStatusChip } from './InvoiceStatusChip';
import { withoutTitle } from './invoiceTexts';
import type { SalesInvoice } from './salesInvoice';

/** Leads the cashier on to whoever is next in line. */
export function JustSaved() {
  // The button goes to Billing inside Sections with pop set, which in React Navigation means
  // returning to a Sections screen already in the stack instead of putting another on top.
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

/**
 * InvoiceDetail passes its embedded flag as withNumber, as the header doesn't carry the bill's
 * number then.
 */
interface InvoiceHeadProps {
  invoice: SalesInvoice;
  /** Where the screen's title doesn't say it. */
  withNumber: boolean;
}

/** Whose bill it is, from when, how much, and whether it stands. */
export function InvoiceHead({ invoice, withNumber }: InvoiceHeadProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // Several of these may be null, and each has its own fallback. Without a customer name the chip
  // reads as a walk-in sale, without a GSTIN its chip is left out, and without a patient the whole
  // prescription row goes, doctor included. A patient without a doctor still gets the row, with
  // "—" in the doctor's place.
  const { number, status, creditAmount, payable, invoiceDate, createdAt, patientName, customerGstin } =
    invoice;
  // Strikes through the amount and adds the banner with the reason. The status chip works it out
  // for itself from status, where a cancellation outranks any credit.
  const isCancelled = status === 'Cancelled';
  // An empty part is dropped before joining, so a bill without a time shows the date alone, with
  // no dangling dot.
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

/**
 * filling lets a text take the width that its neighbours leave, so long texts wrap inside the row.
 * wrapping lets the status chip drop below the date on narrow screens, with a smaller gap between
 * the lines than between neighbours.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  wrapping: { flexWrap: 'wrap', rowGap: spacing.xs },
  filling: { flex: 1 },
  mark: { alignSelf: 'auto' },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
});
