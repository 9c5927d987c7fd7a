import type { ApiClient } from '@/api/createApiClient';

/** What a customer owes the pharmacy, in rupees over all branches. */
export interface Receivable {
  customerId: string;
  customerName: string;
  mobile: string | null;
  /** Negative when the customer has paid in advance. */
  balance: number;
  overdue: number | null;
  dueWithin7Days: number | null;
  /** YYYY-MM-DD */
  oldestUnpaidDueDate: string | null;
}

export function fetchReceivables(api: ApiClient): Promise<Receivable[]> {
  return api.get('/api/v1/customers/receivables');
}
