import type { ApiClient } from '@/api/createApiClient';

/** A customer with regular medicines that are due for a refill, or that they have stopped buying. */
export interface RefillDue {
  customerId: string;
  customerName: string;
  mobile: string | null;
  /** YYYY-MM-DD */
  dueOn: string;
  items: { productId: string; productName: string }[];
}

/** A sent reminder as the server takes it. */
export interface ReminderRequest {
  /** Whether the medicines are due, or no longer bought. */
  kind: 'Refill' | 'Stopped';
  productIds: string[];
}

/** A customer to remind, and why. */
export interface Remindable extends RefillDue {
  kind: ReminderRequest['kind'];
}

/** Compares two refills, to sort those first whose medicines ran out first. */
export function earliestFirst(a: Pick<RefillDue, 'dueOn'>, b: Pick<RefillDue, 'dueOn'>): number {
  return a.dueOn.localeCompare(b.dueOn);
}

export function medicineNames({ items }: RefillDue): string {
  return items.map(({ productName }) => productName).join(', ');
}

export function fetchRefillsDue(api: ApiClient): Promise<RefillDue[]> {
  return api.get('/api/v1/customers/refills-due');
}

export function fetchStoppedBuying(api: ApiClient): Promise<RefillDue[]> {
  return api.get('/api/v1/customers/stopped-buying');
}
