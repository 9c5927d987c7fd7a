/*
 * Checks the home screen's figures by asking for them as a user would and comparing them with
 * other answers rather than with fixed numbers. All tests share one pharmacy and nothing is put
 * back: the cashier keeps the narrow role, and the last test leaves changed records and a clock
 * moved on by a day. A test that needs the pharmacy as it was opened has to stand before those
 * changes.
 */
import { todayIst } from '@/format/dates';

import { PHARMACY } from '../demo/organizations';
import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeAll(async () => {
  pharmacy = await openTestPharmacy();
});
afterAll(() => pharmacy.close());

it("says the same of today as the days' summary and the stock's own lists", async () => {
  const { ask, clock } = pharmacy;
  const owner = { as: 'owner', branch: 'kothrud' };
  const today = todayIst(clock.now);
  const { body: dashboard } = await ask('GET', '/reports/dashboard?branchId=kothrud', owner);
  const span = `branchId=kothrud&from=${today}&to=${today}`;
  const { body: summary } = await ask('GET', `/reports/sales-summary?${span}`, owner);
  const { body: lowStock } = await ask('GET', '/inventory/low-stock?branchId=kothrud', owner);
  const { body: payables } = await ask('GET', '/purchasing/payables', owner);

  expect(dashboard.sales).toMatchObject({ invoices: expect.any(Number), netSales: summary.days[0].netSales });
  expect(dashboard.lowStock).toBe(lowStock.length);
  // A supplier with a negative balance counts as nothing and doesn't lower what is owed to the
  // others: balances of 500 and -200 make 500, not 300.
  const owed = payables.reduce(
    (sum: number, { balance }: { balance: number }) => sum + Math.max(0, balance),
    0,
  );
  // These are sums of rupees with fractions, so a difference below half a paisa passes.
  expect(dashboard.payables.outstanding).toBeCloseTo(owed, 2);
});

it('keeps values and balances from those who may not see money', async () => {
  const { ask, state } = pharmacy;
  // Copies an existing role for its remaining fields and replaces the permissions, so that
  // reports.view is the only one.
  state.roles.put({
    ...state.roles.all()[0]!,
    id: 'reader',
    permissions: ['reports.view'],
  });
  state.users.change('cashier', { roles: [{ roleId: 'reader', branchId: 'kothrud' }] });
  const { body } = await ask('GET', '/reports/dashboard?branchId=kothrud', {
    as: 'cashier',
    branch: 'kothrud',
  });
  // The list of keys is exact: a money figure sent as null or zero would fail here too.
  expect(Object.keys(body).sort()).toEqual(['date', 'lowStock', 'pendingApprovals', 'sales']);
});

it('tells of each change at once, and of the new day', async () => {
  const { ask, clock, state } = pharmacy;
  // Gives the three answers as texts, so that a difference in any field of them shows.
  const look = async () => {
    const paths = ['/reports/dashboard', '/inventory/expiring', '/inventory/low-stock'];
    const answers = await Promise.all(
      paths.map((path) => ask('GET', path, { as: 'owner', branch: 'kothrud' })),
    );
    return answers.map(({ body }) => JSON.stringify(body));
  };
  // These records are picked before anything changes, from the lists the answers show, so that
  // changing them can be seen there. If one of the searches below finds nothing, its change throws
  // instead of passing unnoticed.
  const [low] = (await ask('GET', '/inventory/low-stock', { as: 'owner', branch: 'kothrud' })).body;
  const [row] = (await ask('GET', '/inventory/expiring', { as: 'owner', branch: 'kothrud' })).body;
  const [bill] = state.invoices.where({ branchId: 'kothrud', invoiceDate: todayIst(clock.now) });
  const [debt] = state.customerLedger.all();
  const [credit] = state.supplierLedger.all();
  const [decided] = state.adjustments.where({ branchId: 'kothrud', status: 'Approved' });
  // They run in this order, each on top of what the earlier ones left. Midnight comes last because
  // it moves the clock, and the bill above was picked for the day before.
  const changes = {
    stock: () => state.stock.change(`${row.batchId}-${row.locationId}`, { quantity: 5000 }),
    batch: () => state.batches.change(row.batchId, { mrp: 4000 }),
    product: () => state.products.change(low.productId, { name: 'Renamed' }),
    place: () => state.locations.change(row.locationId, { name: 'Back room' }),
    level: () => state.reorderLevels.change(`kothrud-${low.productId}`, { minimumQuantity: 9000 }),
    settings: () => state.settings.change(PHARMACY, { nearExpiryDays: 400 }),
    // An approved adjustment that is submitted again raises pendingApprovals by one.
    correction: () => state.adjustments.change(decided!.id, { status: 'Submitted' }),
    bill: () => state.invoices.change(bill!.id, { status: 'Cancelled' }),
    // The new id makes this a further ledger entry; under the old one it would replace the entry
    // it is copied from.
    debt: () => state.customerLedger.put({ ...debt!, id: 'new', amount: 70_000 }),
    credit: () => state.supplierLedger.put({ ...credit!, id: 'new', amount: 70_000 }),
    midnight: () => (clock.now += 24 * 60 * 60_000),
  };
  for (const [what, change] of Object.entries(changes)) {
    const before = await look();
    change();
    // The name of the change stands on both sides, so it can't cause a difference itself, but a
    // failure shows which change went unnoticed.
    expect([what, await look()]).not.toEqual([what, before]);
  }
});
