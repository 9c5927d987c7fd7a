import type { ApiClient } from '@/api/createApiClient';
import type { Rupees } from '@/format/money';

/** What the business owes a supplier over all branches. */
export interface Payable {
  supplierId: string;
  supplierName: string;
  /** Negative when the business has paid in advance. */
  balance: Rupees;
  overdue: Rupees;
  /** Without what is overdue already. */
  dueWithin7Days: number;
  /** YYYY-MM-DD */
  oldestUnpaidDueDate: string | null;
}

type PayableFilter = 'all' | 'overdue' | 'week';
type PayableSort = 'urgency' | 'balance' | 'name';

/** The filter with which the list of dues opens. */
export const USUAL_FILTER: PayableFilter = 'all';
export const USUAL_SORT: PayableSort = 'urgency';

/** How soon a supplier has to be paid, the most urgent first. */
const BUCKETS = ['overdue', 'week', 'later', 'advance', 'settled'] as const;

type PayableBucket = (typeof BUCKETS)[number];

export function bucketOf({ balance, overdue, dueWithin7Days }: Payable): PayableBucket {
  if (balance < 0) return 'advance';
  if (overdue > 0) return 'overdue';
  if (dueWithin7Days > 0) return 'week';
  return balance > 0 ? 'later' : 'settled';
}

const IS_SHOWN: Record<PayableFilter, (payable: Payable) => boolean> = {
  all: () => true,
  overdue: ({ overdue }) => overdue > 0,
  week: ({ dueWithin7Days }) => dueWithin7Days > 0,
};

const urgency = (payable: Payable) => BUCKETS.indexOf(bucketOf(payable));
const dueDate = ({ oldestUnpaidDueDate }: Payable) => oldestUnpaidDueDate ?? '9999';
const byBalance = (a: Payable, b: Payable) => b.balance - a.balance;

const ORDER: Record<PayableSort, (a: Payable, b: Payable) => number> = {
  urgency: (a, b) => urgency(a) - urgency(b) || dueDate(a).localeCompare(dueDate(b)) || byBalance(a, b),
  balance: byBalance,
  name: (a, b) => a.supplierName.localeCompare(b.supplierName),
};

/** The dues that a filter keeps, in the chosen order. */
export function arranged(payables: readonly Payable[], filter: PayableFilter, sort: PayableSort): Payable[] {
  return payables.filter(IS_SHOWN[filter]).sort(ORDER[sort]);
}

const TOP = 5;

/** The suppliers to whom the most is owed. */
export function largestOf(payables: readonly Payable[]): Payable[] {
  return payables
    .filter(({ balance }) => balance > 0)
    .sort(byBalance)
    .slice(0, TOP);
}

export function fetchPayables(api: ApiClient): Promise<Payable[]> {
  return api.get('/api/v1/purchasing/payables');
}
