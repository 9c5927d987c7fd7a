/*
 * Labels the GST treatments and offers them as choices, in the order of `TREATMENTS`. Each label's
 * key comes from the value: "NilRated" gives `purchasing.gstTreatment.nilRated`.
 */
import type { ChoiceOption } from '@/components/fields/choiceOption';
import { uncapitalized } from '@/format/words';
import { labelTable } from '@/i18n/labelTable';

const TREATMENTS = ['Taxable', 'Exempt', 'NilRated', 'NonGst'] as const;

export const GST_TREATMENTS = labelTable(
  TREATMENTS,
  (treatment) => `purchasing.gstTreatment.${uncapitalized(treatment)}`,
);

export function treatmentOptions(): ChoiceOption<(typeof TREATMENTS)[number]>[] {
  return TREATMENTS.map((value) => ({ value, label: GST_TREATMENTS[value] }));
}
