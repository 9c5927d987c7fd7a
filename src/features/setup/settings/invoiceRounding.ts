import { uncapitalized } from '@/format/words';
import { labelTable } from '@/i18n/labelTable';
import type { Translate } from '@/i18n/translate';

const RULES = ['NearestRupee', 'DownToRupee', 'None'] as const;

/** What becomes of the paise of a bill's total. */
export type InvoiceRounding = (typeof RULES)[number];

export const INVOICE_ROUNDING = labelTable(RULES, (rule) => `setup.rounding.${uncapitalized(rule)}`);

/** Amounts are in paise. */
export function roundBill(total: number, rule: InvoiceRounding): number {
  if (rule === 'None') return total;
  const round = rule === 'DownToRupee' ? Math.floor : Math.round;
  return 100 * round(total / 100);
}

/** The bill, in paise, by which the settings show what a rule does. */
export const ROUNDING_EXAMPLE = 12_365;

export function roundingOptions(t: Translate) {
  return RULES.map((value) => ({ value, label: t(`setup.rounding.${uncapitalized(value)}`) }));
}
