import { t } from '@/i18n/translate';

import { GST_TREATMENTS, type GstTreatment } from './gstRateRule';

interface DescribedRate {
  treatment: string;
  /** As the server gives them, or as they are being typed. */
  ratePercent: number | string;
  cessPercent?: number | string | null;
}

/** "5% GST", "28% GST + 12% cess", "Exempt" or "No rate". */
export function describeRate(rate: DescribedRate | null | undefined): string {
  if (!rate) return t('setup.rate.none');
  const { treatment, ratePercent, cessPercent } = rate;
  if (treatment !== 'Taxable') return GST_TREATMENTS[treatment as GstTreatment] ?? treatment;
  return Number(cessPercent) > 0
    ? t('setup.rate.gstCess', { rate: ratePercent, cess: cessPercent })
    : t('setup.rate.gst', { rate: ratePercent });
}
