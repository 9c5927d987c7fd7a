import type { ProfitReport } from '@/features/reports/accounts/accountBook';
import { EXPENSE_CATEGORIES } from '@/features/reports/accounts/expense';
import type { ReportRange } from '@/features/reports/periods/reportPeriod';
import { todayIst } from '@/format/dates';

import { netOf, purchasesIn } from './purchases';
import { daysOf } from './reportPeriod';
import { billsAndReturns } from './salesDay';
import { sumInPaise, toRupees } from '../money/amounts';
import { expensesIn } from '../money/expense';
import type { State } from '../records/state';
import { costBack, type InvoiceLine } from '../sales/salesInvoice';
import type { SalesReturn } from '../sales/salesReturn';
import { costOfUnits } from '../stock/batch';
import { exactQuantity } from '../stock/quantity';

/**
 * What a branch earned in a period: sales without GST, less what the goods had cost that are gone, and what else was
 * spent.
 */
export function profitOf(state: State, branchId: string, period: ReportRange): ProfitReport {
  const sold = daysOf(period).map((date) => billsAndReturns(state, branchId, date));
  const [posted, returned] = [sold.flatMap((day) => day.posted), sold.flatMap((day) => day.returns)];
  const sales = sumInPaise(posted.map(({ taxableTotal }) => taxableTotal));
  const returns = sumInPaise(returned.map(({ taxableTotal }) => taxableTotal));

  const gone = [
    ...posted.flatMap(({ lines }) =>
      lines.map((line) => ({ units: line.baseUnits, cost: costOf(state, line, line.baseUnits) })),
    ),
    ...daysOf(period).flatMap((returnDate) =>
      state.salesReturns.where({ branchId, returnDate }).flatMap((note) => costsBack(state, note)),
    ),
    ...correctionsIn(state, branchId, period),
    ...daysOf(period).flatMap((returnedOn) =>
      state.purchaseReturns.where({ branchId, returnedOn }).map(({ loss = 0 }) => ({ units: 0, cost: loss })),
    ),
  ];
  const cost = sumInPaise(gone.map((part) => part.cost ?? 0));
  const uncostedUnits = gone.reduce((sum, part) => sum + (part.cost === null ? part.units : 0), 0);

  const expenses = expensesIn(state, branchId, period).filter(({ cancelled }) => !cancelled);
  const expensesByCategory = EXPENSE_CATEGORIES.map((category) => {
    const amounts = expenses.filter((expense) => expense.category === category).map(({ amount }) => amount);
    return { category, amount: toRupees(sumInPaise(amounts)) };
  }).filter(({ amount }) => amount > 0);
  const spent = sumInPaise(expensesByCategory.map(({ amount }) => amount));

  const grossProfit = sales - returns - cost;
  return {
    sales: toRupees(sales),
    returns: toRupees(returns),
    netSales: toRupees(sales - returns),
    costOfGoodsSold: toRupees(cost),
    grossProfit: toRupees(grossProfit),
    expensesByCategory,
    netProfit: toRupees(grossProfit - spent),
    uncostedUnits: exactQuantity(uncostedUnits),
    purchases: toRupees(netOf(purchasesIn(state, branchId, period), 'taxableTotal')),
  };
}

interface Gone {
  /** Only counted where nobody knows what they had cost. */
  units: number;
  /** In rupees; below zero for what came back. */
  cost: number | null;
}

/** What was damaged, has expired or was lost has cost its money, and what was found costs less. */
function correctionsIn(state: State, branchId: string, { from, to }: ReportRange): Gone[] {
  return state.adjustments
    .where({ branchId, status: 'Approved' })
    .filter(({ reason, requestedAt, decidedAt }) => {
      const date = todayIst(decidedAt ?? requestedAt);
      // What a shop begins with was bought before.
      return reason !== 'OpeningStock' && date >= from && date <= to;
    })
    .flatMap(({ lines }) =>
      lines.map((line) => {
        const cost = costOf(state, line, Math.abs(line.quantity));
        return { units: Math.max(0, -line.quantity), cost: cost && -Math.sign(line.quantity) * cost };
      }),
    );
}

/**
 * What a credit note changes of the cost of goods. What came back broken has cost its money all the same, also when the
 * bill was cancelled afterwards and nothing else of it counts.
 */
function costsBack(state: State, { invoiceId, lines }: SalesReturn): Gone[] {
  const invoice = state.invoices.get(invoiceId);
  const isKept = invoice?.status === 'Posted';
  return lines
    .filter(({ restock }) => restock === isKept)
    .map(({ units, unitsBefore = 0, ...back }) => {
      const sold = invoice?.lines.find((line) =>
        back.invoiceLineNumber === undefined
          ? isSameBatch(line, back)
          : line.lineNumber === back.invoiceLineNumber,
      );
      const sign = isKept ? -1 : 1;
      const cost =
        sold &&
        costBack({ ...sold, cost: costOf(state, sold, sold.baseUnits), returnedUnits: unitsBefore }, units);
      return { units: sign * units, cost: typeof cost === 'number' ? sign * cost : null };
    });
}

type BatchLine = Pick<InvoiceLine, 'productId' | 'batchNumber' | 'expiryDate'>;

function isSameBatch(one: BatchLine, other: BatchLine): boolean {
  return (
    one.productId === other.productId &&
    one.batchNumber === other.batchNumber &&
    one.expiryDate === other.expiryDate
  );
}

/**
 * What so many units had cost when they went, in rupees. When that wasn't known yet, or the line is of an older data file,
 * it is what they would cost now; null when nobody knows.
 */
function costOf(
  state: State,
  line: { productId: string; batchId: string | null; cost?: number | null },
  units: number,
): number | null {
  return line.cost ?? costOfUnits(state, line, units);
}
