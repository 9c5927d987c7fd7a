import type { ProfitReport } from '@/features/reports/accounts/accountBook';
import { EXPENSE_CATEGORIES } from '@/features/reports/accounts/expense';
import type { ReportRange } from '@/features/reports/periods/reportPeriod';

import { boughtIn, netOf } from './bought';
import { billsAndReturns } from './salesByDay';
import { daysOf } from './span';
import { priceOfUnits, sumInPaise, toPaise, toRupees } from '../money/amounts';
import { expensesIn } from '../money/expense';
import type { State } from '../records/state';
import type { InvoiceLine } from '../sales/invoice';
import type { SalesReturn } from '../sales/salesReturn';
import { worthOfUnits } from '../stock/batch';
import { exactQuantity } from '../stock/exactQuantity';

/** What a branch earned in a span: sales without GST, less what the goods had cost and what else was spent. */
export function profitOf(state: State, branchId: string, span: ReportRange): ProfitReport {
  const sold = daysOf(span).map((date) => billsAndReturns(state, branchId, date));
  const [posted, returned] = [sold.flatMap((day) => day.posted), sold.flatMap((day) => day.returns)];
  const sales = sumInPaise(posted.map(({ taxableTotal }) => taxableTotal));
  const returns = sumInPaise(returned.map(({ taxableTotal }) => taxableTotal));

  // What came back broken has cost its money all the same.
  const gone = [
    ...posted.flatMap(({ lines }) => lines.map((line) => ({ line, units: line.baseUnits }))),
    ...returned.flatMap(({ invoiceId, lines }) =>
      lines
        .filter(({ restock }) => restock)
        .map((back) => ({ line: soldLine(state, invoiceId, back), units: -back.units })),
    ),
  ];
  const costs = gone.map(({ line, units }) => line && costOf(state, line, units));
  const cost = costs.reduce((sum: number, paise) => sum + (paise ?? 0), 0);
  const uncostedUnits = gone.reduce((sum, { units }, index) => sum + (costs[index] === null ? units : 0), 0);

  const expenses = expensesIn(state, branchId, span).filter(({ cancelled }) => !cancelled);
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
    purchases: toRupees(netOf(boughtIn(state, branchId, span), 'taxableTotal')),
  };
}

/** A credit note names its batch by number alone; the bill knows which one that is. */
function soldLine(
  { invoices }: State,
  invoiceId: string,
  { productId, batchNumber, expiryDate }: SalesReturn['lines'][number],
): InvoiceLine | null {
  const sold = invoices
    .get(invoiceId)
    ?.lines.find(
      (line) =>
        line.productId === productId && line.batchNumber === batchNumber && line.expiryDate === expiryDate,
    );
  return sold ?? null;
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
