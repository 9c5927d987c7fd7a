import { formatInr } from '@/format/money';
import type { Translate } from '@/i18n/translate';

import { toPaisa } from './paymentParts';

/** A round amount that a customer may hand over. */
interface CashOption {
  /** "exact", or the amount. */
  key: string;
  /** As it would be typed. */
  value: string;
  label: string;
}

const NOTES = [10, 50, 100, 500];

/** What a customer is likely to pay an amount with: just that, or the next notes above it. */
export function cashOptions(amount: number, t: Translate): CashOption[] {
  if (!(amount > 0)) return [];
  const rounded = NOTES.map((note) => (Math.floor(amount / note) + 1) * note);
  return [
    { key: 'exact', value: String(toPaisa(amount)), label: t('billing.payment.exact') },
    ...[...new Set(rounded)].map((sum) => ({
      key: String(sum),
      value: String(sum),
      label: formatInr(sum, { decimals: 0 }),
    })),
  ];
}
