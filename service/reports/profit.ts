import type { ProfitReport } from '@/features/reports/accounts/accountBook';
import { EXPENSE_CATEGORIES } from '@/features/reports/accounts/expense';
import type { ReportRange } from '@/features/reports/periods/reportPeriod';

import { netOf, purchasesIn } from './purchases';
import { daysOf } from './reportPeriod';
import { billsAndReturns } from './salesDay';
import { priceOfUnits, sumInPaise, toPaise, toRupees } from '../money/amounts';
import { expensesIn } from '../money/expense';
import type { State } from '../records/state';
import type { InvoiceLine } from '../sales/salesInvoice';
import type { SalesReturn } from '../sales/salesReturn';
import { worthOfUnits } from '../stock/batch';
import { exactQuantity } from '../stock/quantity';

/** What a branch earned in a period: sales without GST, less what the goods had cost and what else was spent. */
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
  ];
  const cost = gone.reduce((sum, part) => sum + (part.cost ?? 0), 0);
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

/**
 * What a credit note changes of the cost of goods. What came back broken has cost its money all the same, also when the
 * bill was cancelled afterwards and nothing else of it counts.
 */
function costsBack(
  state: State,
  { invoiceId, lines }: SalesReturn,
): { units: number; cost: number | null }[] {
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
      // Tablets that come back one by one cost together what all of them had cost.
      const [all, before] = [unitsBefore + units, unitsBefore].map(
        (count) => sold && costOf(state, sold, count),
      );
      const sign = isKept ? -1 : 1;
      const isKnown = typeof all === 'number' && typeof before === 'number';
      return { units: sign * units, cost: isKnown ? sign * (all - before) : null };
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
 * What so many units of a sold line had cost, in paise. When that wasn't known yet, or the bill is of an older data
 * file, it is what they would cost now; null when nobody knows.
 */
function costOf({ batches, products }: State, line: InvoiceLine, units: number): number | null {
  if (typeof line.cost === 'number') return priceOfUnits(units, toPaise(line.cost), line.baseUnits);
  const batch = batches.get(line.batchId);
  const product = products.get(line.productId);
  return batch && product ? worthOfUnits(product, batch, units).atCost : null;
}
