/*
 * Converts a GST rate between the stored rule and the text of a form, and checks that text.
 * fieldsOf fills the form; findFaults and inputOf both read the percentages through percentsOf, so
 * the check sees the same numbers that are sent. Check first: inputOf itself refuses nothing.
 */
import { isIsoDate } from '@/format/dates';
import { decimalText, optional, parseDecimal } from '@/format/typed';
import { message, type Message } from '@/i18n/message';

import type { GstRateRule, GstRateRuleInput, GstTreatment } from './gstRateRule';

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

/** What was typed in a hidden rate stays there, but only what is taxable has one. */
function percentsOf({ treatment, ratePercent, cessPercent }: RuleFields) {
  // A blank rate becomes NaN and so a fault, while a blank cess counts as 0. With Exempt both are
  // 0, even if 18 is still in the rate field.
  const isTaxable = treatment === 'Taxable';
  return {
    rate: isTaxable ? (parseDecimal(ratePercent) ?? NaN) : 0,
    cess: isTaxable ? (parseDecimal(cessPercent) ?? 0) : 0,
  };
}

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

/** What can be seen to be wrong before the server is asked. */
export function findFaults(fields: RuleFields): Partial<Record<keyof RuleFields, Message>> {
  const { rate, cess } = percentsOf(fields);
  const enterDate = message('setup.rateForm.enterDate');
  const faults: Partial<Record<keyof RuleFields, Message>> = {};
  // Written as a negation because every comparison with NaN is false: rate <= 0 would let an
  // unreadable rate through.
  if (fields.treatment === 'Taxable' && !(rate > 0)) {
    faults.ratePercent = message('setup.rateForm.enterRate');
  }
  if (Number.isNaN(cess)) faults.cessPercent = message('setup.rateForm.enterCess');
  if (!isIsoDate(fields.effectiveFrom)) faults.effectiveFrom = enterDate;
  if (!isIsoDate(fields.verifiedOn)) faults.verifiedOn = enterDate;
  // A blank last day is allowed and is sent as null; only a text that is no date is a fault.
  const lastDay = optional(fields.effectiveTo);
  if (lastDay && !isIsoDate(lastDay)) faults.effectiveTo = message('setup.rateForm.enterDateOrBlank');
  return faults;
}
