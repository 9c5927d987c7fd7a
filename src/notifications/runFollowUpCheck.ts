import type { ApiClient } from '@/api/createApiClient';
import { fetchReceivables } from '@/features/customers/receivables/receivable';
import { fetchRefillsDue, fetchStoppedBuying } from '@/features/customers/refills/refillDue';
import { fetchPayables } from '@/features/purchasing/payables/payable';
import { fetchOpenDeliveries } from '@/features/sales/deliveries/homeDelivery';
import { t } from '@/i18n/translate';
import { nativeNotifier } from '@/platform/notifier';

import { followUpMessage, type FollowUpMessage } from './followUpMessage';

/** Asks the server what needs following up, notifies of it and answers what it said. */
export async function runFollowUpCheck(
  api: ApiClient,
  notifier = nativeNotifier(),
): Promise<FollowUpMessage | undefined> {
  const [refills, stopped, deliveries, receivables, payables] = await Promise.all([
    available(fetchRefillsDue(api)),
    available(fetchStoppedBuying(api)),
    available(fetchOpenDeliveries(api)),
    available(fetchReceivables(api)),
    available(fetchPayables(api)),
  ]);
  const message = followUpMessage(refills, stopped, { deliveries, receivables, payables });
  if (message) notifier?.show(t('customers.followUp.channel'), message.title, message.body, message.link);
  return message;
}

/** A list that the user may not see, or that doesn't come, must not keep the others from being told. */
async function available<Row>(request: Promise<Row[] | null>): Promise<Row[]> {
  return (await request.catch(() => null)) ?? [];
}
