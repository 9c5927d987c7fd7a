import type { ChoiceOption } from '@/components/fields/choiceOption';
import { sectionsOf, type ListSection } from '@/components/lists/listSections';
import { todayIst } from '@/format/dates';
import { labelTable } from '@/i18n/labelTable';

import { REASON_META, type AdjustmentReason, type AdjustmentSummary } from './adjustment';
import { dayTitle } from '../stockTexts';

const REASONS = Object.keys(REASON_META) as AdjustmentReason[];

const ADJUSTMENT_REASONS = labelTable(REASONS, (reason) => REASON_META[reason].label);

export function reasonOptions(): ChoiceOption<AdjustmentReason>[] {
  return REASONS.map((value) => ({ value, label: ADJUSTMENT_REASONS[value] }));
}

/** A reason that this app doesn't know yet is shown as it came. */
export function reasonLabel(reason: string): string {
  return ADJUSTMENT_REASONS[reason as AdjustmentReason] ?? reason;
}

/** The day in India of a moment; the empty text when it is none. */
function istDay(moment: string): string {
  return todayIst(moment);
}

/** The list under the days on which the corrections were asked for, in the order in which these first come. */
export function daySections<Row extends Pick<AdjustmentSummary, 'requestedAt'>>(
  rows: readonly Row[],
): ListSection<Row>[] {
  const today = todayIst();
  const dayOf = ({ requestedAt }: Row) => istDay(requestedAt);
  return sectionsOf(
    rows,
    (row) => dayOf(row) || 'none',
    (first) => dayTitle(dayOf(first), today),
    Infinity,
  );
}
