import type { StatusTone } from '@/components/display/statusTone';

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

/** What a return begins with. */
export const USUAL_REASON: ReturnReason = 'Expired';

/** Whether the notes have to say what it was. */
export function needsNotes(reason: ReturnReason): boolean {
  return reason === 'Other';
}

/** How a reason looks, also one that this app doesn't know yet. */
export function reasonLook(reason: string) {
  return RETURN_REASON_LOOK[Object.hasOwn(RETURN_REASON_LOOK, reason) ? (reason as ReturnReason) : 'Other'];
}
