import type { ApiClient } from '@/api/createApiClient';
import { isIsoDate } from '@/format/dates';
import { decimalText, optional, parseDecimal } from '@/format/typed';
import { uncapitalized } from '@/format/words';
import { labelTable } from '@/i18n/labelTable';
import { message, type Message } from '@/i18n/message';
import type { Translate } from '@/i18n/translate';

export const TREATMENTS = ['Taxable', 'Exempt', 'NilRated', 'NonGst'] as const;

/** The ways in which GST treats goods. Only taxable ones have a rate. */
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

/** The day on which GST began; no rate can hold before it. */
export const GST_BEGAN = '2017-07-01';

/** The usual GST rates in percent; 12 and 28 are needed for sales before September 2025. */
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

/** The rules of a code with the latest first, and the one that counts on a day. */
export function rateHistory(rules: readonly GstRateRule[], today: string) {
  const latestFirst = [...rules].sort((one, other) => other.effectiveFrom.localeCompare(one.effectiveFrom));
  return { latestFirst, inForce: latestFirst.find((rule) => isInForce(rule, today)) };
}

/** A rate as it is typed. */
export interface RuleFields {
  treatment: GstTreatment;
  ratePercent: string;
  cessPercent: string;
  effectiveFrom: string;
  effectiveTo: string;
  sourceReference: string;
  verifiedBy: string;
  verifiedOn: string;
  notes: string;
}

export function fieldsOf(rule: GstRateRule | undefined, today: string): RuleFields {
  return {
    treatment: rule?.treatment ?? 'Taxable',
    ratePercent: decimalText(rule?.ratePercent),
    cessPercent: decimalText(rule?.cessPercent ?? 0),
    effectiveFrom: rule?.effectiveFrom ?? '',
    effectiveTo: rule?.effectiveTo ?? '',
    sourceReference: rule?.sourceReference ?? '',
    verifiedBy: rule?.verifiedBy ?? '',
    verifiedOn: rule?.verifiedOn ?? today,
    notes: rule?.notes ?? '',
  };
}

/** What is wrong with a typed GST rate, by field, as far as the app can tell. */
export function faultsOf(fields: RuleFields): Partial<Record<keyof RuleFields, Message>> {
  const { rate, cess } = percentsOf(fields);
  const enterDate = message('setup.rateForm.enterDate');
  const faults: Partial<Record<keyof RuleFields, Message>> = {};
  if (fields.treatment === 'Taxable' && !(rate > 0)) {
    faults.ratePercent = message('setup.rateForm.enterRate');
  }
  if (Number.isNaN(cess)) faults.cessPercent = message('setup.rateForm.enterCess');
  if (!isIsoDate(fields.effectiveFrom)) faults.effectiveFrom = enterDate;
  if (!isIsoDate(fields.verifiedOn)) faults.verifiedOn = enterDate;
  const lastDay = optional(fields.effectiveTo);
  if (lastDay && !isIsoDate(lastDay)) faults.effectiveTo = message('setup.rateForm.enterDateOrBlank');
  return faults;
}

export type GstRateRuleInput = Omit<GstRateRule, 'id' | 'version'>;

export function inputOf(fields: RuleFields): GstRateRuleInput {
  const { rate, cess } = percentsOf(fields);
  return {
    treatment: fields.treatment,
    ratePercent: rate,
    cessPercent: cess,
    effectiveFrom: fields.effectiveFrom,
    effectiveTo: optional(fields.effectiveTo),
    sourceReference: fields.sourceReference.trim(),
    verifiedBy: fields.verifiedBy.trim(),
    verifiedOn: fields.verifiedOn,
    notes: optional(fields.notes),
  };
}

/** What was typed in a hidden rate stays there, but only what is taxable has one. */
function percentsOf({ treatment, ratePercent, cessPercent }: RuleFields) {
  const isTaxable = treatment === 'Taxable';
  return {
    rate: isTaxable ? (parseDecimal(ratePercent) ?? NaN) : 0,
    cess: isTaxable ? (parseDecimal(cessPercent) ?? 0) : 0,
  };
}

export function addRateRule(
  api: ApiClient,
  hsnCodeId: string,
  rule: GstRateRuleInput,
  idempotencyKey?: string,
): Promise<true> {
  return api.send('POST', `/api/v1/hsn-codes/${hsnCodeId}/rules`, rule, { idempotencyKey });
}

export function saveRateRule(
  api: ApiClient,
  { id, version }: GstRateRule,
  rule: GstRateRuleInput,
): Promise<true> {
  return api.send('PUT', `/api/v1/gst-rates/rules/${id}`, { ...rule, version });
}
