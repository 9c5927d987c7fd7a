import type { ApiClient } from '@/api/createApiClient';
import type { Rupees } from '@/format/money';

/** What a customer owes the pharmacy over all branches. */
export interface Receivable {
  customerId: string;
  customerName: string;
  mobile: string | null;
  /** Negative when the customer has paid in advance. */
  balance: Rupees;
  overdue: Rupees | null;
  dueWithin7Days: number | null;
  /** YYYY-MM-DD */
  oldestUnpaidDueDate: string | null;
}

export function fetchReceivables(api: ApiClient): Promise<Receivable[]> {
  return api.get('/api/v1/customers/receivables');
}

export const RECEIVABLE_FILTERS = ['all', 'overdue', 'advance'] as const;
export const RECEIVABLE_SORTS = ['largest', 'oldest'] as const;

type ReceivableFilter = (typeof RECEIVABLE_FILTERS)[number];
export type ReceivableSort = (typeof RECEIVABLE_SORTS)[number];

/** The filter with which the list of dues opens. */
export const USUAL_FILTER: ReceivableFilter = 'all';
export const USUAL_SORT: ReceivableSort = 'largest';

const IS_SHOWN: Record<ReceivableFilter, (receivable: Receivable) => boolean> = {
  all: () => true,
  overdue: ({ overdue }) => Number(overdue) > 0,
  advance: ({ balance }) => balance < 0,
};

/** The dues that a filter keeps, in the chosen order. */
export function arranged(
  receivables: readonly Receivable[],
  filter: ReceivableFilter,
  sort: ReceivableSort,
): Receivable[] {
  const byBalance = (a: Receivable, b: Receivable) => b.balance - a.balance;
  const dueDate = ({ oldestUnpaidDueDate }: Receivable) => oldestUnpaidDueDate ?? '9999-12-31';
  const byDueDate = (a: Receivable, b: Receivable) => dueDate(a).localeCompare(dueDate(b)) || byBalance(a, b);
  return receivables.filter(IS_SHOWN[filter]).sort(sort === 'largest' ? byBalance : byDueDate);
}
