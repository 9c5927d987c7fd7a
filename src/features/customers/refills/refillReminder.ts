import type { Translate } from '@/i18n/translate';

import { medicineNames, type RefillDue, type ReminderRequest } from './refillDue';

/** Tells a customer that their medicines are ready, in the language of the interface. */
export function refillReminder(
  refill: RefillDue,
  kind: ReminderRequest['kind'],
  shop: string,
  t: Translate,
): string {
  return t(kind === 'Refill' ? 'customers.refills.message' : 'customers.refills.messageStopped', {
    name: refill.customerName,
    items: medicineNames(refill),
    shop,
  });
}
