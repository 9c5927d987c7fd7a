import { labelTable } from '@/i18n/labelTable';
import type { Translate } from '@/i18n/translate';

const REASONS = ['NotNeeded', 'WrongItem', 'Damaged', 'PrescriptionChanged', 'Other'] as const;

export type ReturnReason = (typeof REASONS)[number];

/** Why goods come back, in the order in which it is asked. */
export const RETURN_REASONS = labelTable(REASONS, (reason) => `invoices.returnReason.${reason}`);

export function returnReasonOptions(t: Translate) {
  return REASONS.map((value) => ({ value, label: t(`invoices.returnReason.${value}`) }));
}
