import type { ApiClient } from '@/api/createApiClient';
import { openWhatsApp } from '@/devices/sharing/whatsApp';
import type { Translate } from '@/i18n/translate';

import { medicineNames, type Remindable, type ReminderRequest } from './refill';

/** Opens a chat with a reminder of due medicines, and records it, so that reports can tell who came back. */
export async function sendRefillReminder(
  api: ApiClient,
  refill: Remindable,
  shop: string,
  t: Translate,
): Promise<void> {
  const { kind, customerId, mobile, items } = refill;
  await openWhatsApp(mobile, refillReminder(refill, shop, t));
  const reminder: ReminderRequest = { kind, productIds: items.map(({ productId }) => productId) };
  api.send('POST', `/api/v1/customers/${customerId}/reminders`, reminder).catch(() => undefined);
}

/** Tells a customer that their medicines are ready, in the language of the interface. */
function refillReminder(refill: Remindable, shop: string, t: Translate): string {
  return t(refill.kind === 'Refill' ? 'customers.refills.message' : 'customers.refills.messageStopped', {
    name: refill.customerName,
    items: medicineNames(refill),
    shop,
  });
}
