/*
 * Draws the two kinds of rows on a supplier's account: statement entries with their effect on the
 * balance, and payments with their status and a way to cancel. Both turn the record into texts for
 * the shared list row and keep no state. They are memoized, so they draw again when a prop changes
 * by identity or when a hook they use reports a change. Cancelling is only announced through
 * `onCancel`; asking for a reason and sending are the parent's job.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { TableChip } from '@/components/display/TableChip';
import { Text } from '@/components/display/Text';
import { useRoomyRows } from '@/components/layout/useCrowded';
import { ListRow } from '@/components/lists/ListRow';
import { mayCancel } from '@/features/ledger/accountPayment';
import type { StatementEntry } from '@/features/ledger/statement';
import { paymentIcon } from '@/features/setup/paymentMethods/paymentMethod';
import { formatBusinessDate } from '@/format/dates';
import { formatInr } from '@/format/money';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { ENTRY_TYPES, PAYMENT_STATUS, type SupplierPayment } from './supplierAccount';
import { shortDate } from '../dateTexts';

/** One line of a supplier's account. */
export const EntryRow = memo(function EntryRow({ entry }: { entry: StatementEntry }) {
  const t = useT();
  const { colors } = useAppTheme();
  const { type, amount, dueDate, reference } = entry;
  // The sign is the direction: +335.16 adds to what is owed, -200 takes away from it. Zero counts
  // as not lowering and gets no plus sign.
  const lowers = amount < 0;
  const day = formatBusinessDate(entry.date);
  // A due date makes sense only for something owed, so it is left out for entries that lower the
  // balance, even when one is present.
  const date =
    dueDate && !lowers ? t('purchasing.account.whenDue', { date: day, due: shortDate(dueDate) }) : day;
  const isRoomy = useRoomyRows();
  // An opening balance keeps its flag in either direction; its colour still follows the sign.
  const icon = type === 'OpeningBalance' ? 'flag-outline' : lowers ? 'arrow-bottom-left' : 'arrow-top-right';

  // An entry type without a label is shown under its raw name instead of failing. With the
  // reference "VP/118" that becomes the description and the date moves to `meta`; without a
  // reference the date is the description and `meta` stays empty, so it never appears twice.
  return (
    <ListRow
      // On a phone the dates need the room; the amount tells the direction as well.
      leading={isRoomy ? (lowers ? { icon, status: 'success' } : { icon, tone: 'slate' }) : undefined}
      title={(ENTRY_TYPES as Partial<Record<string, string>>)[type] ?? type}
      description={reference || date}
      meta={reference && date}
      wordy
      trailing={
        <>
          <Text variant="titleMedium" style={[styles.figures, lowers && { color: colors.success }]}>
            {`${amount > 0 ? '+' : ''}${formatInr(amount)}`}
          </Text>
          <Text variant="bodySmall" style={[styles.figures, { color: colors.onSurfaceVariant }]}>
            {t('purchasing.account.balanceAfter', { amount: formatInr(entry.balance) })}
          </Text>
        </>
      }
    />
  );
});

interface PaymentRowProps {
  payment: SupplierPayment;
  /** The kind of the payment method; missing when that is no longer offered. */
  kind?: string;
  /** Only for who may take payments back. */
  onCancel?: (payment: SupplierPayment) => void;
}

/** A payment to a supplier. */
export const PaymentRow = memo(function PaymentRow({ payment, kind = 'Other', onCancel }: PaymentRowProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { id, number, status, reference, cancelReason } = payment;
  const isCancelled = status === 'Cancelled';
  const title = `${number} · ${formatInr(payment.amount)}`;
  // The reference may be null. Empty facts are filtered out before joining, so a payment without
  // one shows two facts and no dangling dot.
  const facts = [
    formatBusinessDate(payment.paidOn),
    localizeWord('method', payment.paymentMethodName),
    reference,
  ];

  // A cancelled payment stays in the list, struck through, in grey and with its reason if there is
  // one. The cancel button needs both a payment that `mayCancel` accepts and a parent that passed
  // `onCancel`.
  return (
    <ListRow
      leading={{ icon: paymentIcon(kind), tone: isCancelled ? 'slate' : 'green' }}
      title={
        isCancelled ? (
          <Text variant="titleMedium" style={[styles.cancelled, { color: colors.onSurfaceVariant }]}>
            {title}
          </Text>
        ) : (
          title
        )
      }
      description={facts.filter(Boolean).join(' · ')}
      meta={cancelReason && t('purchasing.account.cancelReason', { reason: cancelReason })}
      descriptionLines={3}
      below={
        <View style={styles.status}>
          <TableChip table={PAYMENT_STATUS} value={status} style={styles.chip} />
          {mayCancel(payment) && onCancel && (
            <AppButton
              size="sm"
              variant="text"
              textColor={colors.error}
              title={t('purchasing.account.cancel')}
              accessibilityLabel={t('purchasing.account.cancelPayment', { number })}
              onPress={() => onCancel(payment)}
              testID={`payment-${id}-cancel`}
            />
          )}
        </View>
      }
      testID={`payment-${id}`}
    />
  );
});

/**
 * Tabular figures give all digits the same width, so amounts line up from row to row.
 */
const styles = StyleSheet.create({
  status: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm },
  chip: { alignSelf: 'center' },
  figures: { fontVariant: ['tabular-nums'] },
  cancelled: { textDecorationLine: 'line-through' },
});
