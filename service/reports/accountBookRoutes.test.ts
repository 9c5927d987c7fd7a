/*
 * Asks a test pharmacy for its reports over one branch and one month, and holds the figures
 * against each other rather than against fixed sums. All tests share the one pharmacy opened at
 * the start, so a change to its state reaches the tests that run after it. The last test halves
 * the batch costs and does not put them back, so a test that needs the first costs has to stand
 * before it.
 */
import type { DayBookEntry, ProfitReport } from '@/features/reports/accounts/accountBook';

import { sumInPaise } from '../money/amounts';
import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeAll(async () => {
  pharmacy = await openTestPharmacy();
});
afterAll(() => pharmacy.close());

const MONTH = 'branchId=kothrud&from=2026-02-01&to=2026-02-28';
const get = async (path: string, as = 'manager') =>
  (await pharmacy.ask('GET', path, { as, branch: 'kothrud' })).body;

it('adds up: profit is what was sold less its cost and the expenses that stand', async () => {
  const profit: ProfitReport = await get(`/reports/profit?${MONTH}`);
  const { sales, returns, netSales, costOfGoodsSold, grossProfit, expensesByCategory = [] } = profit;
  expect(netSales).toBeCloseTo(sales - returns, 2);
  expect(grossProfit).toBeCloseTo(netSales - costOfGoodsSold, 2);
  const spent = sumInPaise(expensesByCategory.map(({ amount }) => amount)) / 100;
  expect(profit.netProfit).toBeCloseTo(grossProfit - spent, 2);
  // Without a cost and a return in the month, the sums above would hold with zeros and prove
  // little.
  expect(costOfGoodsSold).toBeGreaterThan(0);
  expect(returns).toBeGreaterThan(0);
});

it('says the same of a month in the day book as in the days of the sales report', async () => {
  const { entries } = await get(`/reports/day-book?${MONTH}`);
  const sumOf = (wanted: DayBookEntry['kind']) =>
    sumInPaise(
      (entries as DayBookEntry[])
        .filter(({ kind, cancelled }) => kind === wanted && !cancelled)
        .map(({ amount }) => amount),
    );
  const { days } = await get(`/reports/sales-summary?${MONTH}`);
  // Both sides are whole paise, so they can be compared exactly.
  expect(sumOf('Sale') - sumOf('CreditNote')).toBe(
    sumInPaise(days.map(({ netSales }: { netSales: number }) => netSales)),
  );
});

it('shows money only to who may see it', async () => {
  expect((await get(`/reports/cash-book?${MONTH}`, 'cashier')).code).toBe('auth.permission_denied');
  const [bill] = pharmacy.state.invoices.where({ branchId: 'kothrud', invoiceDate: '2026-02-02' });
  // The stored line has a cost, so its absence below comes from what the cashier is sent.
  expect(bill?.lines[0]).toHaveProperty('cost');
  const [line] = (await get(`/sales/invoices/${bill?.id}`, 'cashier')).lines;
  expect(line).not.toHaveProperty('cost');
});

it('earns no more with what was sold when the same batch is bought for less later', async () => {
  const before = await get(`/reports/profit?${MONTH}`);
  const { batches } = pharmacy.state;
  // A cost of 0 or none stays as it is.
  for (const { id, cost } of batches.all()) batches.change(id, { cost: cost && cost / 2 });
  expect(await get(`/reports/profit?${MONTH}`)).toEqual(before);
});
