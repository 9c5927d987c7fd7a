/*
 * Turns a correction into a timeline of two entries: the request, and then either the wait for a
 * decision or the decision itself. The second entry is the current one.
 */
import type { TimelineItem } from '@/components/cards/Timeline';
import { formatDateTime } from '@/format/dates';
import { t } from '@/i18n/translate';

import type { StockAdjustment } from './adjustment';

/** Day and time, of which the time stays in one piece. */
export function momentText(instant: string | null): string {
  // Only a space before a closing AM or PM becomes a no-break space, so a line can still break
  // between day and time.
  return formatDateTime(instant).replace(/ (?=[AP]M$)/, '\u00a0');
}

/** Who asked, and what came of it. */
export function adjustmentTimeline(adjustment: StockAdjustment): TimelineItem[] {
  const { requestedByName, requestedAt, status } = adjustment;
  const requested: TimelineItem = {
    key: 'requested',
    title: t('stock.adjust.history.requested'),
    meta: `${requestedByName} · ${momentText(requestedAt)}`,
    tone: 'info',
    icon: 'account-clock-outline',
  };
  const waiting: TimelineItem = {
    key: 'waiting',
    title: t('stock.adjust.history.waiting'),
    meta: t('stock.adjust.history.waitingMeta'),
    tone: 'warning',
    icon: 'timer-sand',
    current: true,
  };
  return [requested, status === 'Submitted' ? waiting : decisionOf(adjustment)];
}

/**
 * Called only for a correction that no longer waits.
 */
function decisionOf(adjustment: StockAdjustment): TimelineItem {
  const { status, decidedByName: name, decidedAt, selfApproved, decisionNote } = adjustment;
  const decider = selfApproved ? t('stock.adjust.history.ownRequest', { name }) : name;
  // Dropping empty parts avoids a stray separator when the name or the moment is missing; the note
  // below gets its own line only if there is one.
  const whoAndWhen = [decider, momentText(decidedAt)].filter(Boolean).join(' · ');
  const meta = [whoAndWhen, decisionNote && `“${decisionNote}”`].filter(Boolean).join('\n');
  const decided = { key: 'decided', meta, current: true };
  switch (status) {
    case 'Approved':
      return {
        ...decided,
        title: t('stock.adjustmentStatus.approved'),
        tone: 'success',
        icon: 'check-circle-outline',
      };
    case 'Rejected':
      return {
        ...decided,
        title: t('stock.adjustmentStatus.rejected'),
        tone: 'error',
        icon: 'close-circle-outline',
      };
    // Takes Cancelled, and also a status that the server may add later.
    default:
      return { ...decided, title: t('stock.adjust.history.closed'), tone: 'neutral', icon: 'cancel' };
  }
}
