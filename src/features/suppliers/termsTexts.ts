import { t } from '@/i18n/translate';

/** How long a supplier waits for its money. */
export function termsLabel(days: number | null): string {
  return days !== null && days > 0
    ? t('suppliers.form.daysCredit', { count: days })
    : t('suppliers.form.onDelivery');
}
