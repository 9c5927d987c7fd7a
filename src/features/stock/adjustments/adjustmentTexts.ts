import type { TimelineItem } from '@/components/cards/Timeline';
import type { ChoiceOption } from '@/components/fields/choiceOption';
import { sectionsOf, type ListSection } from '@/components/lists/listSections';
import { todayIst } from '@/format/dates';
import { labelTable } from '@/i18n/labelTable';
import { t } from '@/i18n/translate';

import {
  REASON_META,
  type AdjustmentReason,
  type AdjustmentSummary,
  type StockAdjustment,
} from './adjustment';
import { dayTitle, momentText } from '../stockTexts';

const REASONS = Object.keys(REASON_META) as AdjustmentReason[];

const ADJUSTMENT_REASONS = labelTable(REASONS, (reason) => REASON_META[reason].label);

export function reasonOptions(): ChoiceOption<AdjustmentReason>[] {
  return REASONS.map((value) => ({ value, label: ADJUSTMENT_REASONS[value] }));
}

/** A reason that this app doesn't know yet is shown as it came. */
export function reasonLabel(reason: string): string {
  return ADJUSTMENT_REASONS[reason as AdjustmentReason] ?? reason;
}

/** The list under the days on which the corrections were asked for, in the order in which these first come. */
export function adjustmentsByDay<Row extends Pick<AdjustmentSummary, 'requestedAt'>>(
  rows: readonly Row[],
): ListSection<Row>[] {
  const today = todayIst();
  const dayOf = ({ requestedAt }: Row) => todayIst(requestedAt);
  return sectionsOf(
    rows,
    (row) => dayOf(row) || 'none',
    (first) => dayTitle(dayOf(first), today),
    Infinity,
  );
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

function decisionOf(adjustment: StockAdjustment): TimelineItem {
  const { status, decidedByName: name, decidedAt, selfApproved, decisionNote } = adjustment;
  const decider = selfApproved ? t('stock.adjust.history.ownRequest', { name }) : name;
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
    default:
      return { ...decided, title: t('stock.adjust.history.closed'), tone: 'neutral', icon: 'cancel' };
  }
}
