import type { Translate } from '@/i18n/translate';

/** Why goods come back, in the order in which it is asked. */
export const RETURN_REASONS = ['NotNeeded', 'WrongItem', 'Damaged', 'PrescriptionChanged', 'Other'] as const;

export type ReturnReason = (typeof RETURN_REASONS)[number];

/** What a return begins with. */
export const USUAL_REASON: ReturnReason = 'NotNeeded';

/** Whether the goods go back on the shelf, unless somebody decides otherwise for a line. */
export function isSoldAgain(reason: ReturnReason): boolean {
  return reason !== 'Damaged';
}

/** Whether the notes have to say what it was. */
export function needsNotes(reason: ReturnReason): boolean {
  return reason === 'Other';
}

export function isReturnReason(reason: string): reason is ReturnReason {
  return (RETURN_REASONS as readonly string[]).includes(reason);
}

/** What a reason is called; one that we don't know is shown as it came. */
export function returnReasonLabel(t: Translate, reason: string): string {
  return isReturnReason(reason) ? t(`invoices.returnReason.${reason}`) : reason;
}
