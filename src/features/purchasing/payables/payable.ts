import type { ApiClient } from '@/api/createApiClient';

/** What the business owes a supplier, in rupees over all branches. */
export interface Payable {
  supplierId: string;
  supplierName: string;
  /** Negative when the business has paid in advance. */
  balance: number;
  overdue: number;
  /** Without what is overdue already. */
  dueWithin7Days: number;
  /** YYYY-MM-DD */
  oldestUnpaidDueDate: string | null;
}

export function fetchPayables(api: ApiClient): Promise<Payable[]> {
  return api.get('/api/v1/purchasing/payables');
}
