/*
 * Closes and reopens a financial year through the routes and checks what can still be dated in it.
 * Every test gets a fresh pharmacy, so the year closed here doesn't leak into another test. The
 * one long test runs in order: its later refusals depend on 2025-26 having been closed half-way
 * through.
 */
import { SHOWCASE } from '../demo/showcase';
import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

const ask = async (method: 'GET' | 'POST', path: string, body?: object) =>
  (await pharmacy.ask(method, path, { as: 'owner', body })).body;

function strip() {
  // The sale needs the product's generated id, so it is looked up by name; without that product
  // the destructuring throws.
  const { id: productId, packs } = pharmacy.state.products.find(({ name }) => name === SHOWCASE.everyday)!;
  const lines = [{ productId, packId: packs[0]?.id, quantity: 1 }];
  return { branchId: 'kothrud', customerId: null, lines, prescription: null };
}

function sell() {
  // The payment equals the expected payable, so in an open year nothing is left owing.
  const payments = [{ paymentMethodId: 'nirogdhara-cash', amount: 21 }];
  return ask('POST', '/sales/invoices', { ...strip(), payments, expectedPayable: 21 });
}

it('dates nothing in a closed year, until it is open again', async () => {
  const years = await ask('GET', '/financial-years');
  expect(years).toMatchObject([
    { code: '2025-26', startDate: '2025-04-01', endDate: '2026-03-31', status: 'Open', isCurrent: true },
    { code: '2024-25', status: 'Closed', isCurrent: false },
  ]);
  const collection = { branchId: 'kothrud', customerId: 'c-1', amount: 21, allowAdvance: true };
  const pay = (receivedOn: string) =>
    ask('POST', '/customers/collections', { ...collection, receivedOn, paymentMethodId: 'nirogdhara-cash' });
  // 31 March 2025 still belongs to 2024-25, which is closed; one day later the open year 2025-26
  // begins.
  expect((await pay('2025-03-31')).code).toBe('financial_year.closed');
  expect((await pay('2025-04-01')).status).toBe('Posted');
  const [rent] = await ask('GET', '/accounts/expenses?branchId=kothrud&from=2026-02-01&to=2026-03-10');
  await ask('POST', '/financial-years/2025/close');
  // The version has to be the one just read, so that the closed year is what refuses the
  // cancellation.
  const cancelRent = { reason: 'Typed twice', version: rent.version };
  expect((await ask('POST', `/accounts/expenses/${rent.id}/cancel`, cancelRent)).code).toBe(
    'financial_year.closed',
  );
  const expense = { branchId: 'kothrud', category: 'Transport', amount: 40, paymentMethodId: null };
  expect((await ask('POST', '/accounts/expenses', expense)).code).toBe('financial_year.closed');
  expect((await sell()).detail).toBe(
    'Financial year 2025-26 is closed. No new documents can be dated in it.',
  );
  expect((await ask('POST', '/financial-years/2025/close')).code).toBe('financial_year.already_closed');
  // 2027 lies after the current year, so it isn't among the years that can be closed.
  expect((await ask('POST', '/financial-years/2027/close')).code).toBe('financial_year.out_of_range');
  await ask('POST', '/financial-years/2025/reopen');
  expect((await sell()).payable).toBe(21);
});
