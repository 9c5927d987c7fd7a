import type { ChoiceOption } from '@/components/fields/choiceOption';
import { TREATMENTS, type GstTreatment } from '@/features/setup/taxMaster/gstRateRule';
import { uncapitalized } from '@/format/words';
import { labelTable } from '@/i18n/labelTable';

const GST_TREATMENTS = labelTable(
  TREATMENTS,
  (treatment) => `purchasing.gstTreatment.${uncapitalized(treatment)}`,
);

export function treatmentOptions(): ChoiceOption<GstTreatment>[] {
  return TREATMENTS.map((value) => ({ value, label: GST_TREATMENTS[value] }));
}

/** The name of a GST treatment, "Exempt"; one that the app doesn't know yet is shown as it came. */
export function treatmentLabel(treatment: GstTreatment): string {
  return GST_TREATMENTS[treatment] ?? treatment;
}
