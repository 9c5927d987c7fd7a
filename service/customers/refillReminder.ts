import { randomUUID } from 'node:crypto';

import type { ReminderRequest } from '@/features/customers/refills/refillReminder';

import type { Service } from '../server/service';

/** A customer was reminded of medicines by a branch: reports count who came back for them. */
export interface Reminder extends ReminderRequest {
  id: string;
  branchId: string;
  customerId: string;
  sentAt: string;
}

export function recordReminder(
  { state, now }: Service,
  branchId: string,
  customerId: string,
  { kind, productIds }: ReminderRequest,
): void {
  const sentAt = new Date(now()).toISOString();
  state.reminders.put({ id: randomUUID(), branchId, customerId, kind, productIds, sentAt });
}
