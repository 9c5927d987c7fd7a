import type { ChoiceOption } from '@/components/fields/choiceOption';
import { labelTable } from '@/i18n/labelTable';

import { REASON_META, type AdjustmentReason } from './adjustmentReasons';

const REASONS = Object.keys(REASON_META) as AdjustmentReason[];

export const ADJUSTMENT_REASONS = labelTable(REASONS, (reason) => REASON_META[reason].label);

export function reasonOptions(): ChoiceOption<AdjustmentReason>[] {
  return REASONS.map((value) => ({ value, label: ADJUSTMENT_REASONS[value] }));
}

/** A reason that this app doesn't know yet is shown as it came. */
export function reasonLabel(reason: string): string {
  return ADJUSTMENT_REASONS[reason as AdjustmentReason] ?? reason;
}

/** "Damaged · ADJ/KTD/2627/00012"; it has no number before it is approved. */
export function adjustmentTitle({ reason, number }: { reason: string; number: string | null }): string {
  return [reasonLabel(reason), number].filter(Boolean).join(' · ');
}
