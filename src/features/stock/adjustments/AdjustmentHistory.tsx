/*
 * Builds a two-step timeline for one stock correction. The first step is the request itself. The
 * second is a waiting step while the status is 'Submitted', and otherwise the outcome that
 * decisionOf derives from the same record. Only that second step is marked as current.
 */
import { AppCard } from '@/components/cards/AppCard';
import { Timeline, type TimelineItem } from '@/components/cards/Timeline';
import type { Translate } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';

import type { StockAdjustment } from './adjustment';
import { momentText } from '../stockTexts';

/** The history of a correction: who asked for it, and who decided. */
export function AdjustmentHistory({ adjustment }: { adjustment: StockAdjustment }) {
  const t = useT();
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
  return (
    <AppCard title={t('stock.transfers.historyTitle')}>
      <Timeline items={[requested, status === 'Submitted' ? waiting : decisionOf(t, adjustment)]} />
    </AppCard>
  );
}

/** Who decided and when, with the reason that they gave. */
function decisionOf(t: Translate, adjustment: StockAdjustment): TimelineItem {
  const { status, decidedByName: name, decidedAt, selfApproved, decisionNote } = adjustment;
  // When the requester decided on their own request, the name goes into a sentence that says so;
  // otherwise it stands alone.
  const decider = selfApproved ? t('stock.adjust.history.ownRequest', { name }) : name;
  // An absent name or an empty moment drops out together with its separator, so no stray dot is
  // left at either end.
  const whoAndWhen = [decider, momentText(decidedAt)].filter(Boolean).join(' · ');
  // A note adds a second line in quotes below the name and moment; without one the meta stays a
  // single line.
  const meta = [whoAndWhen, decisionNote && `“${decisionNote}”`].filter(Boolean).join('\n');
  // The part that the outcomes share. Each case spreads it first and adds its own title, tone and
  // icon.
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
    // 'Submitted' doesn't reach this switch, because the caller shows the waiting step for it.
    // Each status other than the two above gets this neutral closing step, so the timeline still
    // has an end.
    default:
      return { ...decided, title: t('stock.adjust.history.closed'), tone: 'neutral', icon: 'cancel' };
  }
}
