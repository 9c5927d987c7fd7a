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

export type ReceivableFilter = 'all' | 'overdue' | 'advance';
export type ReceivableSort = 'largest' | 'oldest';

const IS_SHOWN: Record<ReceivableFilter, (receivable: Receivable) => boolean> = {
  all: () => true,
  overdue: ({ overdue }) => Number(overdue) > 0,
  advance: ({ balance }) => balance < 0,
};

/** The rows that a filter keeps, in the order that is asked for. */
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

/** What all customers together owe, in rupees, and when it falls due. An advance pays nobody else's debt. */
export function totalsOf(receivables: readonly Receivable[]) {
  // In whole paise, or a paisa that nobody owes would be left over.
  const sum = (amountOf: (receivable: Receivable) => number | null) =>
    receivables.reduce((paise, receivable) => paise + Math.round(Number(amountOf(receivable)) * 100), 0);
  const owed = sum(({ balance }) => Math.max(0, balance));
  const overdue = sum((receivable) => receivable.overdue);
  const week = sum(({ dueWithin7Days }) => dueWithin7Days);
  return {
    owed: owed / 100,
    overdue: overdue / 100,
    week: week / 100,
    later: Math.max(0, owed - overdue - week) / 100,
  };
}
