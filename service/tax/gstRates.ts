import type { GstRateRule } from '@/features/setup/taxMaster/gstRateRule';

import { hsnCodeId } from './hsnCode';
import type { State } from '../records/state';

/** Before this day nothing was taxed by it. */
export const GST_BEGAN = '2017-07-01';

export interface RateRule extends GstRateRule {
  organizationId: string;
  hsnCodeId: string;
}

export function isInForce({ effectiveFrom, effectiveTo }: RateRule, date: string): boolean {
  return effectiveFrom <= date && (!effectiveTo || date <= effectiveTo);
}

/** Nothing when no rate is recorded for the day; what is exempt, nil-rated or outside GST has 0%. */
export function gstPercentOn(
  state: State,
  organizationId: string,
  code: string | null,
  date: string,
): number | undefined {
  return rateOn(state, organizationId, code ?? '', date)?.rule.ratePercent;
}

/**
 * The rule that counts for a code on a day. Its own rules decide; only a code without any takes over what the
 * longest heading above it has. Nothing when no rule covers the day.
 */
export function rateOn(
  { gstRateRules }: State,
  organizationId: string,
  code: string,
  date: string,
): { rule: RateRule; matchedCode: string } | undefined {
  const headings = [6, 4, 2].filter((digits) => digits < code.length).map((digits) => code.slice(0, digits));
  for (const matchedCode of [code, ...headings]) {
    const rules = gstRateRules.where({ hsnCodeId: hsnCodeId(organizationId, matchedCode) });
    const rule = rules.find((candidate) => isInForce(candidate, date));
    if (rules.length > 0) return rule && { rule, matchedCode };
  }
  return undefined;
}
