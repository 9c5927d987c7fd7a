/*
 * Draws the rows of the three account sections, and the message for a section that has none. The
 * row components are memoised and get one record each; formatting and translation happen here,
 * while permissions arrive as optional callbacks. A row combines such a callback with the state of
 * its own record, so that a button or a chevron appears only when both allow it.
 */
import { memo } from 'react';

import { AppButton } from '@/components/buttons/AppButton';
import { MoneyText } from '@/components/display/MoneyText';
import { statusTable } from '@/components/display/statusTexts';
import { TableChip } from '@/components/display/TableChip';
import { ListRow } from '@/components/lists/ListRow';
import { EmptyState } from '@/components/states/EmptyState';
import { mayCancel } from '@/features/ledger/accountPayment';
import type { StatementEntry } from '@/features/ledger/statement';
import { formatBusinessDate } from '@/format/dates';
import { breakable } from '@/format/lineBreaks';
import { formatInr } from '@/format/money';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import { useAppTheme } from '@/theme/useAppTheme';

import {
  entryLook,
  entryTypeLabel,
  type AccountSection,
  type CustomerCollection,
  type CustomerMedicine,
} from './customerAccount';

/**
 * The callback takes no entry, because it opens the credit notes as a whole and not the one in
 * this row.
 */
interface EntryRowProps {
  entry: StatementEntry;
  /** Only for who may see credit notes. */
  onOpenNotes?: () => void;
}

/** One line of a customer's account. */
export const EntryRow = memo(function EntryRow({ entry, onOpenNotes }: EntryRowProps) {
  const t = useT();
  const { type, reference, amount } = entry;
  // An entry without a reference shows its type alone, as `filter` drops the null before a dot is
  // put between: "Credit sale · SI/45", but just "LoyaltyGift".
  const title = [entryTypeLabel(t, type), reference].filter(Boolean).join(' · ');
  const date = formatBusinessDate(entry.date);
  const balance = formatInr(entry.balance);
  // Decides on both the chevron and the press, so a row never looks as if it opened something
  // without doing so. Other types ignore the callback even when it is passed.
  const opensNotes = type === 'CreditNote' && onOpenNotes !== undefined;

  // An amount above 0 adds to what is owed and keeps the plain colour; 0 and less counts as taken
  // off. The spoken text drops the sign, because its wording already tells the direction: -5 is
  // read as 5 taken off.
  return (
    <ListRow
      leading={entryLook(type)}
      title={breakable(title)}
      description={t('customers.detail.entryDescription', { date, balance })}
      wordy
      trailing={<MoneyText size="title" amount={amount} tone={amount > 0 ? undefined : 'success'} />}
      chevron={opensNotes}
      onPress={opensNotes ? onOpenNotes : undefined}
      accessibilityLabel={t(
        amount > 0 ? 'customers.detail.entryA11yAdded' : 'customers.detail.entryA11yTakenOff',
        { title, date, amount: formatInr(Math.abs(amount)), balance },
      )}
    />
  );
});

/**
 * `ReceiptRow` looks up only these two keys, whatever status the server sends.
 */
const RECEIPT_STATUS = statusTable({
  Posted: { label: 'customers.detail.received', tone: 'success' },
  Cancelled: { label: 'customers.detail.cancelled', tone: 'neutral', variant: 'outline' },
});

/**
 * The callback gets the whole receipt, since the page needs its id to cancel it and its number for
 * the dialog's title.
 */
interface ReceiptRowProps {
  receipt: CustomerCollection;
  /** Only for who may take payments back. */
  onCancel?: (receipt: CustomerCollection) => void;
}

/** A payment that was received. */
export const ReceiptRow = memo(function ReceiptRow({ receipt, onCancel }: ReceiptRowProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { id, number, receivedOn, amount, methodName, reference, cancelReason } = receipt;
  // Anything but "Posted" is treated as cancelled, and the icon, the struck amount and the chip
  // all follow this one flag, so they can't contradict each other.
  const isPosted = receipt.status === 'Posted';
  // Date and method come first, then what may be missing. A null reference or reason is filtered
  // out below and leaves no empty place between the dots.
  const facts = [
    formatBusinessDate(receivedOn),
    localizeWord('method', methodName),
    reference,
    cancelReason && t('customers.detail.cancelledReason', { reason: cancelReason }),
  ];

  // Cancelling needs two things: the receipt must still allow it, and the user must have been
  // given `onCancel`. The press only passes the receipt on; the page asks for confirmation and a
  // reason.
  return (
    <ListRow
      leading={isPosted ? { icon: 'cash-check', tone: 'green' } : { icon: 'cash-remove', tone: 'slate' }}
      title={breakable(number)}
      description={facts.filter(Boolean).join(' · ')}
      descriptionLines={4}
      trailing={
        <>
          <MoneyText size="title" amount={amount} strike={!isPosted} />
          <TableChip table={RECEIPT_STATUS} value={isPosted ? 'Posted' : 'Cancelled'} />
        </>
      }
      below={
        mayCancel(receipt) &&
        onCancel && (
          <AppButton
            size="sm"
            variant="text"
            ownLine
            textColor={colors.error}
            title={t('customers.detail.cancelReceipt')}
            onPress={() => onCancel(receipt)}
            testID={`receipt-cancel-${id}`}
          />
        )
      }
      testID={`receipt-${id}`}
    />
  );
});

/** A medicine that the customer buys. */
export const MedicineRow = memo(function MedicineRow({ medicine }: { medicine: CustomerMedicine }) {
  const t = useT();
  // `bills` is the number of bills and goes into the text as `count`, together with the day of the
  // last purchase.
  const { productName, bills, lastBought } = medicine;
  return (
    <ListRow
      leading={{ icon: 'pill', tone: 'teal' }}
      title={productName}
      description={t('customers.detail.medicineLine', { count: bills, date: formatBusinessDate(lastBought) })}
    />
  );
});

/** Says that a section of a customer's account has no rows. */
export function NothingThere({ section, canCollect }: { section: AccountSection; canCollect: boolean }) {
  const t = useT();
  // There is no default case, so a new section needs its own here; without one the function
  // returns undefined and an empty section would say nothing.
  switch (section) {
    case 'statement':
      return (
        <EmptyState
          compact
          icon="text-box-outline"
          title={t('customers.detail.noEntriesTitle')}
          body={t('customers.detail.noEntriesBody')}
        />
      );
    // The body differs for who can take a payment, so that nobody is pointed to a button that
    // isn't on their page.
    case 'payments':
      return (
        <EmptyState
          compact
          icon="cash-check"
          title={t('customers.detail.noPaymentsTitle')}
          body={t(canCollect ? 'customers.detail.noPaymentsBodyCollect' : 'customers.detail.noPaymentsBody')}
        />
      );
    // Reached when the medicines were loaded and there are none, as with `medicines: []`; if
    // loading them failed, the page doesn't offer this section.
    case 'medicines':
      return (
        <EmptyState
          compact
          icon="pill"
          title={t('customers.detail.noMedicinesTitle')}
          body={t('customers.detail.noMedicinesBody')}
        />
      );
  }
}
