/*
 * Draws one credit note as a pressable list row, with its invoice and date, the refund and the
 * reason for the return. The row holds no state: the list tells it whether it is open, and a press
 * hands the note's id back.
 */
import { memo } from 'react';

import { MoneyText } from '@/components/display/MoneyText';
import { StatusChip } from '@/components/display/StatusChip';
import { useRoomyRows } from '@/components/layout/useCrowded';
import { ListRow } from '@/components/lists/ListRow';
import { formatBusinessDate } from '@/format/dates';
import { breakable, unbroken } from '@/format/words';
import { useT } from '@/i18n/useLanguage';

import type { CreditNoteSummary } from './creditNote';
import { returnReasonLabel } from '../returns/returnReasons';

interface CreditNoteRowProps {
  note: CreditNoteSummary;
  /** Its page stands beside the list. */
  isOpen?: boolean;
  /**
   * Takes the id, so that a list can pass one and the same function to all its rows.
   */
  onOpen: (id: string) => void;
}

/**
 * Skips drawing again while the three props stay identical, so a parent that passes a new `onOpen`
 * each time loses the benefit.
 */
export const CreditNoteRow = memo(function CreditNoteRow({ note, isOpen, onOpen }: CreditNoteRowProps) {
  const t = useT();
  const isRoomy = useRoomyRows();
  const { id, number, invoiceNumber: invoice, returnDate, refund, reason } = note;
  return (
    <ListRow
      leading={{ icon: 'keyboard-return', tone: 'green' }}
      title={breakable(number)}
      description={t('invoices.creditNotes.against', {
        invoice,
        date: unbroken(formatBusinessDate(returnDate)),
      })}
      descriptionLines={3}
      wordy
      trailing={<MoneyText size="title" amount={refund} />}
      below={<StatusChip size="sm" label={returnReasonLabel(t, reason)} />}
      chevron={isRoomy}
      selected={isOpen}
      onPress={() => onOpen(id)}
      testID={`credit-note-${id}`}
    />
  );
});
