import type { ApiClient } from '@/api/createApiClient';
import { uncapitalized } from '@/format/words';
import { labelTable } from '@/i18n/labelTable';
import type { Translate } from '@/i18n/translate';

export const TREATMENTS = ['Taxable', 'Exempt', 'NilRated', 'NonGst'] as const;

/** How GST treats what is sold; only what is taxable has a rate. */
export type GstTreatment = (typeof TREATMENTS)[number];

export const GST_TREATMENTS = labelTable(
  TREATMENTS,
  (treatment) => `setup.treatment.${uncapitalized(treatment)}`,
);

export function treatmentOptions(t: Translate) {
  return TREATMENTS.map((value) => ({ value, label: t(`setup.treatment.${uncapitalized(value)}`) }));
}

/** One dated GST rate of an HSN code, as a notification gives it. The rules of a code never overlap. */
export interface GstRateRule {
  id: string;
  /** Goes back to the server with every change. */
  version: number;
  treatment: GstTreatment;
  /** CGST and SGST together, or IGST; 0 unless it is taxable. */
  ratePercent: number;
  cessPercent: number;
  effectiveFrom: string;
  /** The last day, included; null while it is in force. */
  effectiveTo: string | null;
  /** The notification and entry that it comes from. */
  sourceReference: string;
  verifiedBy: string;
  verifiedOn: string;
  notes: string | null;
}

export type GstRateRuleInput = Omit<GstRateRule, 'id' | 'version'>;

/** Before this day nothing was taxed by it. */
export const GST_BEGAN = '2017-07-01';

/** In percent; 12 and 28 are needed for what was sold before September 2025. */
export const USUAL_RATES = [5, 12, 18, 28];

export const HIGHEST_CESS_PERCENT = 300;
export const LONGEST_SOURCE = 200;
export const LONGEST_VERIFIER = 100;

export function isInForce(
  { effectiveFrom, effectiveTo }: Pick<GstRateRule, 'effectiveFrom' | 'effectiveTo'>,
  date: string,
): boolean {
  return effectiveFrom <= date && (!effectiveTo || date <= effectiveTo);
}

export function addRateRule(
  api: ApiClient,
  hsnCodeId: string,
  rule: GstRateRuleInput,
  idempotencyKey?: string,
): Promise<GstRateRule> {
  return api.post(`/api/v1/hsn-codes/${hsnCodeId}/rules`, rule, { idempotencyKey });
}

export function saveRateRule(
  api: ApiClient,
  { id, version }: GstRateRule,
  rule: GstRateRuleInput,
): Promise<GstRateRule> {
  return api.put(`/api/v1/gst-rates/rules/${id}`, { ...rule, version });
}

/** The rules with the latest first, and the one among them that counts on a day. */
export function rateHistory(rules: readonly GstRateRule[], today: string) {
  const latestFirst = [...rules].sort((one, other) => other.effectiveFrom.localeCompare(one.effectiveFrom));
  return { latestFirst, inForce: latestFirst.find((rule) => isInForce(rule, today)) };
}
