/*
 * Checks the profit report and the figures around it against one pharmacy, mostly by asking its
 * routes as a given user. The tests share that pharmacy and run in order, so batch costs, stock
 * and the clock that one of them changes stay changed for the next. Later tests therefore set the
 * cost they need first and often compare a figure before and after a step. February 2026 is only
 * asked for, new sales and corrections fall on 10 March, and the last test moves on to April.
 */
import type { DayBookEntry, ProfitReport } from '@/features/reports/accounts/accountBook';
import type { AdjustmentReason, AdjustmentRequestLine } from '@/features/stock/adjustments/adjustment';
import { todayIst } from '@/format/dates';

import { profitOf } from './profit';
import { PHARMACY } from '../demo/organizations';
import { SHOWCASE } from '../demo/showcase';
import { sumInPaise, toPaise } from '../money/amounts';
import { enterReceipt } from '../purchasing/goodsReceipt';
import { postReceipt } from '../purchasing/postReceipt';
import { billedLine, productNamed, typedBill } from '../purchasing/testBill';
import { requestAdjustment } from '../stock/adjustment';
import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeAll(async () => {
  pharmacy = await openTestPharmacy();
});
afterAll(() => pharmacy.close());

const MONTH = 'branchId=kothrud&from=2026-02-01&to=2026-02-28';
/**
 * Gives the body whatever the status, so a refusal comes back as an object with a code and doesn't
 * fail the test by itself.
 */
const get = async (path: string, as = 'manager') =>
  (await pharmacy.ask('GET', path, { as, branch: 'kothrud' })).body;

it('adds up: profit is what was sold less its cost and the expenses that stand', async () => {
  const profit: ProfitReport = await get(`/reports/profit?${MONTH}`);
  const { sales, returns, netSales, costOfGoodsSold, grossProfit, expensesByCategory = [] } = profit;
  // The report gives rupees with decimals, so sums of them are compared to the paisa and not
  // exactly.
  expect(netSales).toBeCloseTo(sales - returns, 2);
  expect(grossProfit).toBeCloseTo(netSales - costOfGoodsSold, 2);
  const spent = sumInPaise(expensesByCategory.map(({ amount }) => amount)) / 100;
  expect(profit.netProfit).toBeCloseTo(grossProfit - spent, 2);
  // Without any cost or return in the month, the sums above would add up even if the report left
  // these out.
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
  // Both sides are whole paise, so they must match exactly. Credit notes have amounts above zero
  // in the day book and are taken off here, while the sales report has already done so in
  // netSales.
  expect(sumOf('Sale') - sumOf('CreditNote')).toBe(
    sumInPaise(days.map(({ netSales }: { netSales: number }) => netSales)),
  );
});

it('shows money only to who may see it', async () => {
  expect((await get(`/reports/cash-book?${MONTH}`, 'cashier')).code).toBe('auth.permission_denied');
  // The stored line must have a cost, or its absence from the cashier's answer below would prove
  // nothing.
  const [bill] = pharmacy.state.invoices.where({ branchId: 'kothrud', invoiceDate: '2026-02-02' });
  expect(bill?.lines[0]).toHaveProperty('cost');
  const [line] = (await get(`/sales/invoices/${bill?.id}`, 'cashier')).lines;
  expect(line).not.toHaveProperty('cost');
});

it('earns no more with what was sold when the same batch is bought for less later', async () => {
  const before = await get(`/reports/profit?${MONTH}`);
  const { batches } = pharmacy.state;
  // An unknown cost stays null. The profit stays the same because costOf takes the cost written on
  // the invoice line and asks about the batch only where the line has none.
  for (const { id, cost } of batches.all()) batches.change(id, { cost: cost && cost / 2 });
  expect(await get(`/reports/profit?${MONTH}`)).toEqual(before);
});

it('takes the cost of goods back with them, however few come at a time, but not that of broken ones', async () => {
  const TODAY = 'branchId=kothrud&from=2026-03-10&to=2026-03-10';
  const cost = async () => toPaise((await get(`/reports/profit?${TODAY}`)).costOfGoodsSold);
  const post = async (path: string, body: object) =>
    (
      await pharmacy.ask('POST', path, {
        as: 'owner',
        branch: 'kothrud',
        body: { branchId: 'kothrud', ...body },
      })
    ).body;
  const cash = (amount: number) => [{ paymentMethodId: `${PHARMACY}-cash`, amount, reference: null }];
  const [product] = pharmacy.state.products.where({ name: SHOWCASE.everyday });
  // All batches of the product get the same cost, so it doesn't matter which of them a sale takes
  // from.
  for (const { id } of pharmacy.state.batches.where({ productId: product?.id })) {
    pharmacy.state.batches.change(id, { cost: 11.67 });
  }
  const sell = async (): Promise<string> => {
    const lines = [{ productId: product?.id, packId: product?.packs[0]?.id, quantity: 1 }];
    const sale = { customerId: null, lines, prescription: null, payments: cash(21), expectedPayable: 21 };
    return (await post('/sales/invoices', sale)).id;
  };
  // Asks for the refund first and sends it along as the expected one. Where nothing is to be paid
  // back, no refund entry is sent.
  const takeBack = async (invoiceId: string, units: number, restock: boolean) => {
    const given = { invoiceId, lines: [{ invoiceLineNumber: 1, units, restock }] };
    const { refund } = await post('/sales/returns/quote', given);
    const refunds = refund > 0 ? cash(refund) : [];
    await post('/sales/returns', { ...given, reason: 'NotNeeded', refunds, expectedRefund: refund });
  };

  const before = await cost();
  const bill = await sell();
  expect(await cost()).toBe(before + 11_67);
  // Ten tablets had cost 1167 paise. Rounded one by one they would give back 10 times 117, which
  // is 1170. costsBack instead takes the cost of all units returned so far less that of the ones
  // before, so the parts add up to 1167.
  for (let tablet = 1; tablet <= 10; tablet += 1) await takeBack(bill, 1, true);
  expect(await cost()).toBe(before);

  const wrong = await sell();
  // These three count only after the bill is cancelled. Until then the whole pack is in the cost
  // of the sale, and a line that isn't restocked gives nothing back. Cancelling drops the 1167
  // paise of the sale, and costsBack adds 3 tenths of it, 350 paise, for the broken tablets.
  await takeBack(wrong, 3, false);
  await post(`/sales/invoices/${wrong}/cancel`, { reason: 'Wrong patient' });
  expect(await cost()).toBe(before + 3_50);
});

it('earns nothing with what was paid with points', async () => {
  const { customers, products } = pharmacy.state;
  customers.change('c-1', { loyaltyPoints: 42 });
  const points = async () => {
    // The report leaves out categories that amount to zero, so this is undefined as long as no
    // points were used.
    const profit: ProfitReport = await get('/reports/profit?branchId=kothrud&from=2026-03-10&to=2026-03-10');
    return profit.expensesByCategory?.find(({ category }) => category === 'Points')?.amount;
  };
  const post = async (path: string, body: object) =>
    (await pharmacy.ask('POST', path, { as: 'owner', branch: 'kothrud', body })).body;
  const [product] = products.where({ name: SHOWCASE.everyday });
  const { id: invoiceId } = await post('/sales/invoices', {
    branchId: 'kothrud',
    customerId: 'c-1',
    lines: [{ productId: product?.id, packId: product?.packs[0]?.id, quantity: 2 }],
    prescription: null,
    payments: [{ paymentMethodId: `${PHARMACY}-points`, amount: 42, reference: null }],
    expectedPayable: 42,
  });
  expect(await points()).toBe(42);
  // Ten units are one of the two packs. No refund of money is sent, yet the points expense must
  // fall by that pack's half of the 42.
  const lines = [{ invoiceLineNumber: 1, units: 10, restock: true }];
  await post('/sales/returns', { invoiceId, reason: 'NotNeeded', lines, refunds: [], expectedRefund: 0 });
  expect(await points()).toBe(21);
});

it('pays for what was written off, and says in each file of which goods nobody knows the cost', async () => {
  const TODAY = 'branchId=kothrud&from=2026-03-10&to=2026-03-10';
  const { batches, products, stock } = pharmacy.state;
  const [product] = products.where({ name: SHOWCASE.everyday });
  const [row] = stock.where({ productId: product?.id, locationId: 'kothrud-shop' });
  const batchId = row?.batchId ?? '';
  batches.change(batchId, { cost: 12 });
  const profit = () => get(`/reports/profit?${TODAY}`);
  const changes: number[] = [];
  // Books one correction and notes by how many paise it alone changed the cost of goods. It must
  // be approved at once, since the report skips other corrections.
  const book = async (reason: string, quantity: number) => {
    const before = (await profit()).costOfGoodsSold;
    const place = { productId: product?.id, batchId, locationId: 'kothrud-shop' };
    const lines = [{ ...place, quantity, newBatch: null, note: null }];
    const body = { branchId: 'kothrud', reason, notes: 'Shelf 2', lines };
    const booked = await pharmacy.ask('POST', '/inventory/adjustments', {
      as: 'owner',
      branch: 'kothrud',
      body,
    });
    expect(booked.body.status).toBe('Approved');
    changes.push(toPaise((await profit()).costOfGoodsSold) - toPaise(before));
  };

  await book('Damage', -10);
  await book('CountDifference', -5);
  await book('CountDifference', 5);
  await book('OpeningStock', 10);
  // The cost of 12 is for ten units. Ten damaged ones cost 12.00, five missing ones 6.00, and five
  // found again take 6.00 off. Opening stock is no gain, so it changes nothing.
  expect(changes).toEqual([12_00, 6_00, -6_00, 0]);
  batches.change(batchId, { cost: 20 });
  // At the new cost of 20 for ten, three units come to 6.00.
  await book('Lost', -3);
  expect(changes.at(-1)).toBe(6_00);

  const { uncostedUnits } = await profit();
  batches.change(batchId, { cost: null });
  await book('ExpiryWriteOff', -7);
  // Only the seven new units are added. The earlier corrections keep the cost they were booked
  // with, though the batch has none now.
  expect((await profit()).uncostedUnits).toBe(uncostedUnits + 7);
  for (const file of ['accounts.csv', 'accounts/print/html']) {
    expect(await get(`/reports/${file}?${TODAY}`)).toContain(`${uncostedUnits + 7} units came from stock`);
  }
});

it('learns the cost of opening stock from a purchase of the same year, and of no later one', () => {
  const { service, state, clock } = pharmacy;
  const { id: productId, packs } = productNamed(state, SHOWCASE.soldOut);
  const [branch, owner] = [state.branches.get('kothrud'), state.users.get('owner')];
  if (!branch || !owner) throw new Error('There is no pharmacy');
  const printed = { batchNumber: 'LT1', expiryDate: '2028-08-31', mrp: 50 };
  const uncosted = (day: string) => profitOf(state, branch.id, { from: day, to: day }).uncostedUnits;
  // The first call finds no such batch and creates it from newBatch. Later calls find it by its
  // number and take from it.
  const correct = (reason: AdjustmentReason, line: Pick<AdjustmentRequestLine, 'quantity' | 'newBatch'>) => {
    const [batch] = state.batches.where({ productId, batchNumber: printed.batchNumber });
    const lines = [
      { productId, locationId: 'kothrud-shop', batchId: batch?.id ?? null, note: null, ...line },
    ];
    requestAdjustment(service, owner, branch, { branchId: branch.id, reason, notes: null, lines });
  };
  // The bill carries the same batch number, expiry and MRP as the opening stock, so that its price
  // can tell what that stock had cost.
  const buy = (supplierInvoiceNumber: string, supplierInvoiceDate: string) => {
    const lines = [billedLine(state, SHOWCASE.soldOut, printed)];
    const bill = typedBill(state, { supplierInvoiceNumber, supplierInvoiceDate, lines });
    const draft = enterReceipt(state, branch, bill, todayIst(clock.now));
    postReceipt(service, draft, branch, { acceptWarnings: true });
  };

  const [march, april] = ['2026-03-10', '2026-04-02'];
  const before = uncosted(march);
  const newBatch = { ...printed, mrpPackId: packs[0]?.id ?? '', manufactureDate: null };
  correct('OpeningStock', { quantity: 100, newBatch });
  correct('Lost', { quantity: -10, newBatch: null });
  // The financial year changes on 1 April, so the two losses fall in different years. The clock
  // isn't put back, so a test added below would run in April.
  clock.now = Date.parse(`${april}T09:00:00Z`);
  correct('Lost', { quantity: -10, newBatch: null });
  expect([uncosted(march), uncosted(april)]).toEqual([before + 10, 10]);
  buy('MD/2', april);
  // The April bill prices the April loss only. For the loss in March it comes a year too late.
  expect([uncosted(march), uncosted(april)]).toEqual([before + 10, 0]);
  // A bill that comes late is of its own year, for as long as that is open.
  buy('MD/3', '2026-03-31');
  expect(uncosted(march)).toBe(before);
});
