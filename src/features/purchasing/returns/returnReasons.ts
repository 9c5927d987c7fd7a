import type { StatusTone } from '@/components/display/statusTone';
import type { ChoiceOption } from '@/components/fields/choiceOption';
import { uncapitalized } from '@/format/words';
import { labelTable } from '@/i18n/labelTable';

/** Why goods go back, in the order in which the reasons are offered. */
export const RETURN_REASON_LOOK = {
  Expired: { icon: 'clock-alert-outline', status: 'error' },
  NearExpiry: { icon: 'calendar-clock', status: 'warning' },
  Damaged: { icon: 'package-variant-remove', status: 'warning' },
  WrongItem: { icon: 'swap-horizontal', status: 'neutral' },
  Excess: { icon: 'package-up', status: 'neutral' },
  Recall: { icon: 'alert-octagon-outline', status: 'error' },
  Other: { icon: 'dots-horizontal-circle-outline', status: 'neutral' },
} as const satisfies Record<string, { icon: string; status: StatusTone }>;

export type ReturnReason = keyof typeof RETURN_REASON_LOOK;

const REASONS = Object.keys(RETURN_REASON_LOOK) as ReturnReason[];

export const RETURN_REASONS = labelTable(
  REASONS,
  (reason) => `purchasing.returnReason.${uncapitalized(reason)}`,
);

export function returnReasonOptions(): ChoiceOption<ReturnReason>[] {
  return REASONS.map((value) => ({
    value,
    label: RETURN_REASONS[value],
    icon: RETURN_REASON_LOOK[value].icon,
  }));
}
