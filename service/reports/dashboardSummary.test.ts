import { todayIst } from '@/format/dates';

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
  const owed = payables.reduce(
    (sum: number, { balance }: { balance: number }) => sum + Math.max(0, balance),
    0,
  );
  expect(dashboard.payables.outstanding).toBeCloseTo(owed, 2);
});

it('keeps values and balances from those who may not see money', async () => {
  const { ask, state } = pharmacy;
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
  expect(Object.keys(body).sort()).toEqual(['date', 'lowStock', 'pendingApprovals', 'sales']);
});
