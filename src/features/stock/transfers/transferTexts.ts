/*
 * Turns a transfer into the words people read: a phrase for the day it was sent, and a history of
 * two steps. The first step is built from the dispatch day whatever the status; the second depends
 * on the status and is marked as the current one. Days are compared as text, so both arguments of
 * `sentText` must be written as YYYY-MM-DD.
 */
import type { TimelineItem } from '@/components/cards/Timeline';
import { addDays, formatBusinessDate } from '@/format/dates';
import { t } from '@/i18n/translate';

import type { StockTransfer } from './transfer';
import { dayTitle, momentText } from '../stockTexts';

/** The day of a transfer: "sent today", "sent Wed, 5 Mar". */
export function sentText(day: string, today: string): string {
  if (day === today) return t('stock.transfers.sentToday');
  // With today as 2026-03-10, the day 2026-03-09 reads as yesterday; 2026-03-08, or a day still to
  // come, falls through to the dated text.
  if (day === addDays(today, -1)) return t('stock.transfers.sentYesterday');
  return t('stock.transfers.sentOn', { date: dayTitle(day, today) });
}

/** The history of a transfer: when it left, and what became of it. */
export function transferTimeline(transfer: StockTransfer): TimelineItem[] {
  const sent: TimelineItem = {
    key: 'sent',
    title: t('stock.transfers.history.sent'),
    meta: formatBusinessDate(transfer.dispatchedOn),
    tone: 'info',
    icon: 'truck-fast-outline',
  };
  return [sent, { ...outcomeOf(transfer), current: true }];
}

function outcomeOf({ status, receivedOn, cancelledAt }: StockTransfer): TimelineItem {
  switch (status) {
    case 'Received':
      return {
        key: 'received',
        title: t('stock.transfers.history.received'),
        meta: formatBusinessDate(receivedOn),
        tone: 'success',
        icon: 'check-circle-outline',
      };
    case 'Cancelled':
      return {
        key: 'cancelled',
        title: t('stock.transfers.history.calledBack'),
        meta: cancelledAt ? momentText(cancelledAt) : undefined,
        tone: 'neutral',
        icon: 'undo-variant',
      };
    // InTransit ends here, and so would a status without a case of its own.
    default:
      return {
        key: 'transit',
        title: t('stock.transfers.history.onTheWay'),
        meta: t('stock.transfers.history.onTheWayMeta'),
        tone: 'warning',
        icon: 'timer-sand',
      };
  }
}
