import { formatBusinessDate, formatPeriod } from '@/format/dates';
import { optional, parseDecimal } from '@/format/typed';
import { t } from '@/i18n/translate';

import { GST_TREATMENTS, type GstRateRule, type GstTreatment, type RuleFields } from './gstRateRule';

interface DescribedRate {
  treatment: string;
  /** As the server gives them, or as they are being typed. */
  ratePercent: number | string;
  cessPercent?: number | string | null;
}

/** A rate in words: "5% GST", "28% GST + 12% cess", "Exempt" or "No rate". */
export function describeRate(rate: DescribedRate | null | undefined): string {
  if (!rate) return t('setup.rate.none');
  const { treatment, ratePercent, cessPercent } = rate;
  if (treatment !== 'Taxable') return GST_TREATMENTS[treatment as GstTreatment] ?? treatment;
  return Number(cessPercent) > 0
    ? t('setup.rate.gstCess', { rate: ratePercent, cess: cessPercent })
    : t('setup.rate.gst', { rate: ratePercent });
}

/** The period of a rate: "22 Sep 2025 – 31 Mar 2026", or "From 22 Sep 2025" while it has no end. */
export function rulePeriod({ effectiveFrom, effectiveTo }: GstRateRule): string {
  return effectiveTo
    ? formatPeriod(effectiveFrom, effectiveTo)
    : t('setup.hsnDetail.from', { date: formatBusinessDate(effectiveFrom) });
}

/** The typed rate in one sentence; empty until there is a rate. */
export function ruleSummary(fields: RuleFields): string {
  const { treatment, ratePercent, cessPercent, verifiedBy } = fields;
  if (treatment === 'Taxable' && !(Number(parseDecimal(ratePercent)) > 0)) return '';
  const [from, to] = [fields.effectiveFrom, fields.effectiveTo].map((date) => formatBusinessDate(date));
  const what = describeRate({ treatment, ratePercent, cessPercent });
  const key = from && to ? 'summaryFromTo' : from ? 'summaryFrom' : 'summaryTo';
  const period = from || to ? t(`setup.rateForm.${key}`, { what, from, to }) : what;
  const who = optional(verifiedBy);
  return who ? t('setup.rateForm.summaryWho', { period, who }) : period;
}
