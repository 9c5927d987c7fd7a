import type { ProfitReport } from '@/features/reports/accounts/accountBook';
import { EXPENSE_CATEGORIES } from '@/features/reports/accounts/expense';
import type { ReportRange } from '@/features/reports/periods/reportPeriod';
import { todayIst } from '@/format/dates';
import type { Rupees, Paise } from '@/format/money';

import { netOf, purchasesIn } from './purchases';
import { daysOf } from './reportPeriod';
import { billsAndReturns } from './salesDay';
import { priceOfUnits, sumInPaise, toPaise, toRupees } from '../money/amounts';
import { expensesIn } from '../money/expense';
import { pricedInYearOf } from '../purchasing/batchPrices';
import type { State } from '../records/state';
import { worthOfPoints } from '../sales/loyaltyPoints';
import type { SalesReturn } from '../sales/salesReturn';
import { costOfUnits, isSameBatch } from '../stock/batch';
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
    ...posted.flatMap(({ lines, invoiceDate }) =>
      lines.map((line) => ({
        units: line.baseUnits,
        cost: costOf(state, line, line.baseUnits, invoiceDate),
      })),
    ),
    ...daysOf(period).flatMap((returnDate) =>
      state.salesReturns.where({ branchId, returnDate }).flatMap((note) => costsBack(state, note)),
    ),
    ...correctionsIn(state, branchId, period),
  ];
  const cost = gone.reduce((sum, part) => sum + (part.cost ?? 0), 0);
  const uncostedUnits = gone.reduce((sum, part) => sum + (part.cost === null ? part.units : 0), 0);

  const expenses = expensesIn(state, branchId, period).filter(({ cancelled }) => !cancelled);
  const entered = EXPENSE_CATEGORIES.map((category) => {
    const amounts = expenses.filter((expense) => expense.category === category).map(({ amount }) => amount);
    return { category, amount: toRupees(sumInPaise(amounts)) };
  });
  const paidWithPoints = worthOfPoints(posted.flatMap(({ payments }) => payments));
  const points = paidWithPoints - worthOfPoints(returned.flatMap(({ refunds }) => refunds));
  const expensesByCategory = [...entered, { category: 'Points' as const, amount: toRupees(points) }].filter(
    ({ amount }) => amount !== 0,
  );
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
  /** Base units; only counted where nobody knows what they had cost. */
  units: number;
  /** Below zero for what came back. */
  cost: Paise | null;
}

/** What was damaged, has expired or was lost has cost its money, and what was found costs less. */
function correctionsIn(state: State, branchId: string, { from, to }: ReportRange): Gone[] {
  return state.adjustments
    .where({ branchId, status: 'Approved' })
    .map(({ decidedAt, requestedAt, ...rest }) => ({ ...rest, date: todayIst(decidedAt ?? requestedAt) }))
    .filter(({ reason, date }) => {
      // What a shop begins with was bought before, so it is no gain.
      return reason !== 'OpeningStock' && date >= from && date <= to;
    })
    .flatMap(({ lines, date }) =>
      lines.map((line) => {
        const cost =
          typeof line.cost === 'number'
            ? toPaise(line.cost)
            : costByYear(state, line, Math.abs(line.quantity), date);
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
      // Tablets that come back one by one cost together what all of them had cost.
      const [all, before] = [unitsBefore + units, unitsBefore].map(
        (count) => sold && costOf(state, sold, count, invoice?.invoiceDate ?? ''),
      );
      const sign = isKept ? -1 : 1;
      const isKnown = typeof all === 'number' && typeof before === 'number';
      return { units: sign * units, cost: isKnown ? sign * (all - before) : null };
    });
}

interface CostedLine {
  batchId: string | null;
  baseUnits: number;
  cost?: Rupees | null;
}

/** What so many units of a line had cost when they went on a date; null when nobody knows. */
function costOf(state: State, line: CostedLine, units: number, date: string): Paise | null {
  return typeof line.cost === 'number'
    ? priceOfUnits(units, toPaise(line.cost), line.baseUnits)
    : costByYear(state, line, units, date);
}

/**
 * What some units cost by all that was bought until the end of a date's financial year, where nobody knew it when they
 * went, or an older data file doesn't say it.
 */
function costByYear(
  state: State,
  { batchId }: Pick<CostedLine, 'batchId'>,
  units: number,
  date: string,
): Paise | null {
  const batch = state.batches.get(batchId ?? '');
  return costOfUnits(state, batch && pricedInYearOf(state, batch, date), units);
}
