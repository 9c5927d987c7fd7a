import type { CashBookDay, CashBookReport } from '@/features/reports/accounts/accountBook';
import type { ReportRange } from '@/features/reports/periods/reportPeriod';
import { addDays } from '@/format/dates';
import { sumOfRupees, type Rupees, type Paise } from '@/format/money';

import { sumInPaise, toPaise, toRupees } from './amounts';
import type { CashCount } from './cashCount';
import type { LedgerEntry } from '../ledger/ledgerEntry';
import type { Records } from '../records/records';
import type { State } from '../records/state';
import { billsAndReturns, salesByDay, type DaySales } from '../reports/salesDay';
import { reversalOf, type Invoice } from '../sales/salesInvoice';

/** A report with its money in paise, whose sums are exact. */
type Exact<Report, Money extends keyof Report> = Omit<Report, Money> & {
  [Figure in Money]: Paise | Extract<Report[Figure], null>;
};

type Day = Exact<CashBookDay, 'cashIn' | 'cashOut' | 'counted' | 'difference' | 'balance'>;
type Book = Exact<Omit<CashBookReport, 'days'>, 'opening'> & { days: Day[] };

/**
 * The cash book of a branch for each day of a period. It begins with the first count of the drawer, and goes on from
 * every later one: what was found in the drawer is right, whatever the book had expected.
 */
export function cashBook(state: State, branchId: string, asked: string, to: string): Book {
  const counts = state.cashCounts.where({ branchId }).sort((a, b) => a.countedAt.localeCompare(b.countedAt));
  const [first] = counts;
  const countedSince = first && first.date > asked ? first.date : null;
  const from = countedSince && countedSince <= to ? countedSince : asked;
  const before = counts.findLast(({ date }) => date < from);
  const days: Day[] = [];
  let balance: Paise | null = null;
  for (let date = before?.date ?? from; date <= to; date = addDays(date, 1)) {
    const ofDay = counts.filter((count) => count.date === date);
    const day = cashOn(state, branchId, date, balance, ofDay);
    days.push(day);
    ({ balance } = day);
  }
  const within = days.filter(({ date }) => date >= from);
  const yesterday = days[days.length - within.length - 1];
  const begins = first && first.date <= to ? toPaise(first.counted) : null;
  return { opening: yesterday?.balance ?? begins, countedSince, days: within };
}

/** The cash book with the days on which something happened; the latest first. */
export function cashBookReport(state: State, branchId: string, { from, to }: ReportRange): CashBookReport {
  const { opening, countedSince, days } = cashBook(state, branchId, from, to);
  const rupees = (paise: Paise | null) => (paise === null ? null : toRupees(paise));
  return {
    opening: rupees(opening),
    countedSince,
    days: days
      .filter(({ cashIn, cashOut, counted }) => cashIn !== 0 || cashOut !== 0 || counted !== null)
      .reverse()
      .map(({ date, cashIn, cashOut, ...day }) => ({
        date,
        cashIn: toRupees(cashIn),
        cashOut: toRupees(cashOut),
        counted: rupees(day.counted),
        difference: rupees(day.difference),
        balance: rupees(day.balance),
      })),
  };
}

function cashOn(
  state: State,
  branchId: string,
  date: string,
  before: Paise | null,
  counts: CashCount[],
): Day {
  const moved = cashMoved(state, branchId, date);
  const expenses = state.expenses.where({ branchId, date, isCash: true, cancelled: false });
  /** What came in and went out after a count, or on the whole day. */
  const movedSince = ({ countedAt, movedBefore, outBefore }: Partial<CashCount> = {}) => {
    const later = expenses.filter(({ recordedAt }) => recordedAt > (countedAt ?? ''));
    const cameBefore = toPaise(movedBefore ?? 0) + toPaise(outBefore ?? 0);
    const came = moved.cashIn - cameBefore;
    const went = moved.cashOut - toPaise(outBefore ?? 0) + sumInPaise(later.map(({ amount }) => amount));
    // A bill of before the count that is cancelled after it takes its money out again.
    return {
      cashIn: Math.max(0, came) + Math.max(0, -went),
      cashOut: Math.max(0, went) + Math.max(0, -came),
    };
  };

  const [last, first] = [counts.at(-1), before === null ? counts[0] : undefined];
  const opening = first ? toPaise(first.counted) : before;
  const { cashIn, cashOut } = movedSince(first);
  const expected = opening === null ? null : opening + cashIn - cashOut;
  const since = movedSince(last);
  const balance = last ? toPaise(last.counted) + since.cashIn - since.cashOut : expected;
  return {
    date,
    cashIn,
    cashOut,
    counted: last ? toPaise(last.counted) : null,
    difference: last === first || balance === null || expected === null ? null : balance - expected,
    balance,
  };
}

/**
 * The cash that came into the drawer and went out of it for goods on one day. A cancelled bill
 * gives its money back on the day of its cancellation. Expenses are left out: the cash book counts those that
 * stand, since a cancelled one had mostly never been paid.
 */
export function cashMoved(state: State, branchId: string, date: string): { cashIn: Paise; cashOut: Paise } {
  const [sold] = salesByDay(state, branchId, date, date) as [DaySales];
  const sumOf = (sums: DaySales['payments']) =>
    sums.filter(isCash).reduce((sum, { amount }) => sum + amount, 0);
  const { cancelled } = billsAndReturns(state, branchId, date);
  const left = cancelled.reduce((sum, bill) => sum + cashLeftBy(state, bill), 0);
  const paidOn = (ledger: Records<LedgerEntry>) =>
    ledger
      .where({ branchId, date })
      .filter(({ paymentMethodId }) => state.paymentMethods.get(paymentMethodId ?? '')?.kind === 'Cash')
      .map(({ amount }) => amount);
  // On both accounts a payment is negative, and what takes it back positive.
  const [byCustomers, toSuppliers] = [paidOn(state.customerLedger), paidOn(state.supplierLedger)];
  const sumOfPaid = (paid: number[], taken: number[]) =>
    sumInPaise([
      ...paid.filter((amount) => amount < 0).map((amount) => -amount),
      ...taken.filter((amount) => amount > 0),
    ]);
  return {
    cashIn: sumOf(sold.payments) + sumOfPaid(byCustomers, toSuppliers) + Math.max(0, left),
    cashOut: sumOf(sold.refundPayments) + sumOfPaid(toSuppliers, byCustomers) + Math.max(0, -left),
  };
}

/**
 * Nothing, unless some of a cancelled bill had come back and was settled in another way than the bill: what went to
 * the customer's account then stays in the drawer, and what was given for goods on credit is missing there.
 */
function cashLeftBy(state: State, bill: Invoice): number {
  const returns = state.salesReturns.where({ invoiceId: bill.id });
  const cashIn = (payments: { kind: string; amount: number }[]) =>
    sumInPaise(payments.filter(isCash).map(({ amount }) => amount));
  const paid = cashIn(bill.payments) - cashIn(returns.flatMap(({ refunds }) => refunds));
  const givenBack = Math.min(Math.max(0, paid), toPaise(reversalOf(bill, returns).money));
  return paid - givenBack;
}

function isCash({ kind }: { kind: string }): boolean {
  return kind === 'Cash';
}

/**
 * Corrects an evening's cash count for money that is written down a day late, since it had moved before
 * somebody counted. `moved` is negative when money went out.
 */
export function countLateCash(
  { cashCounts }: State,
  { branchId, date }: Pick<LedgerEntry, 'branchId' | 'date'>,
  moved: Rupees,
): void {
  const counts = cashCounts.where({ branchId: branchId ?? '', date });
  const last = counts.sort((a, b) => a.countedAt.localeCompare(b.countedAt)).at(-1);
  if (!last) return;
  cashCounts.put({
    ...last,
    movedBefore: sumOfRupees([last.movedBefore, moved]),
    outBefore: sumOfRupees([last.outBefore, Math.max(0, -moved)]),
  });
}
