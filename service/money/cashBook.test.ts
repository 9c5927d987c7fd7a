/*
 * Runs the cash book through the routes of a test pharmacy: counts, bills, expenses, collections
 * and cancellations are posted, then the book of a day or period is read back. Each test starts
 * without any count, so its own first count opens the book. The order of the steps matters, since
 * the book tells by the clock and by what a count has stored whether money moved before or after
 * that count.
 */
import { openTestPharmacy } from '../testPharmacy';

const DAY_MS = 24 * 60 * 60_000;
const TODAY = '2026-03-10';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  // Some tests move the clock on by a day, so the access must outlast DAY_MS.
  pharmacy = await openTestPharmacy({ accessTokenMs: 2 * DAY_MS });
  // A count that was there from the start would open the book in place of the test's own.
  pharmacy.state.cashCounts.all().forEach(({ id }) => pharmacy.state.cashCounts.remove(id));
});
afterEach(() => pharmacy.close());

const manager = { as: 'manager', branch: 'kothrud' };

/** Every step takes a minute, as at a real counter. */
async function ask(method: 'GET' | 'POST', path: string, body?: object) {
  // The book takes an expense as later than a count only when its time is strictly greater, so two
  // steps at the same instant would put it before the count.
  pharmacy.clock.now += 60_000;
  const { body: answer } = await pharmacy.ask(method, path, {
    ...manager,
    body: body && { branchId: 'kothrud', date: null, ...body },
  });
  return answer;
}

const count = (counted: number) => ask('POST', '/accounts/cash-counts', { counted, note: null });
const spend = (amount: number, paymentMethodId = 'nirogdhara-cash') =>
  ask('POST', '/accounts/expenses', { category: 'Transport', amount, paymentMethodId, description: ' ' });
const cancel = ({ id, version }: { id: string; version: number }) =>
  ask('POST', `/accounts/expenses/${id}/cancel`, { reason: 'Typed twice', version });
const bookOf = (from: string, to = from) =>
  ask('GET', `/reports/cash-book?branchId=kothrud&from=${from}&to=${to}`);

const tender = (method: string, amount: number) => ({
  paymentMethodId: `nirogdhara-${method}`,
  amount,
  reference: null,
  tendered: null,
});

/**
 * Sells two packs for 42 in all. The quote comes first because the payment and `expectedPayable`
 * both need its total.
 */
async function sell(method = 'cash', customerId: string | null = null) {
  const [product] = pharmacy.state.products.where({ name: 'Paracetamol 650 mg Tablets' });
  const pack = product!.packs.find(({ isDefault }) => isDefault)!;
  const sale = {
    lines: [{ productId: product!.id, packId: pack.id, quantity: 2, discountPercent: 0 }],
    customerId,
    prescription: null,
  };
  const { payable } = await ask('POST', '/sales/quote', sale);
  const payments = [tender(method, payable)];
  return ask('POST', '/sales/invoices', { ...sale, payments, expectedPayable: payable });
}

it('opens with the first count, expects what came and went since, and goes on from what was found', async () => {
  expect((await bookOf(TODAY)).opening).toBeNull();
  expect(await count(5000)).toEqual({ counted: 5000, expected: 5000, difference: null });
  const bill = await sell();
  expect(bill.payable).toBe(42);
  await spend(250);
  await spend(1000, 'nirogdhara-upi');
  // 5000 + 42 - 250 = 4792 was expected; the 1000 paid by UPI never touched the drawer. 4700 -
  // 4792 leaves a shortage of 92.
  expect(await count(4700)).toEqual({ counted: 4700, expected: 4792, difference: -92 });

  expect(await bookOf(TODAY)).toMatchObject({
    opening: 5000,
    days: [{ counted: 4700, difference: -92, balance: 4700 }],
  });
  // The next day opens with the 4700 that was found, not with the 4792 that was expected, and 100
  // less is 4600.
  pharmacy.clock.now += DAY_MS;
  await spend(100);
  expect(await bookOf('2026-03-11')).toEqual({
    opening: 4700,
    countedSince: null,
    days: [{ date: '2026-03-11', cashIn: 0, cashOut: 100, counted: null, difference: null, balance: 4600 }],
  });
});

it('begins with the first count: what had moved before it is in the drawer already', async () => {
  const early = await sell();
  await spend(10);
  await count(5000);
  await sell();
  await spend(250);
  await count(4700);
  // The early bill of 42 and the expense of 10 are already within the 5000, so the day shows only
  // the second bill and the 250.
  const day = { date: TODAY, cashIn: 42, cashOut: 250, counted: 4700, difference: -92, balance: 4700 };
  expect(await bookOf(TODAY)).toEqual({ opening: 5000, countedSince: null, days: [day] });
  // The month is asked from its first day, but the book starts on the day of the first count and
  // names that day in `countedSince`.
  expect(await bookOf('2026-03-01', '2026-03-31')).toEqual({
    opening: 5000,
    countedSince: TODAY,
    days: [day],
  });
  // This period ends before the first count, so there is no opening, while `countedSince` still
  // tells when the book begins.
  const february = await bookOf('2026-02-01', '2026-02-28');
  expect(february).toMatchObject({ opening: null, countedSince: TODAY });
  const { body: csv } = await pharmacy.ask(
    'GET',
    `/reports/accounts.csv?branchId=kothrud&from=${TODAY}&to=${TODAY}`,
    manager,
  );
  expect(csv).toMatch(/Opening cash,,,,,5000\r\n2026-03-10,42,250,4700,-92,4700/);

  // Its money is given back after the count.
  await ask('POST', `/sales/invoices/${early.id}/cancel`, { reason: 'Billed twice' });
  // The last count had noted 84 as come in before it, and the cancellation leaves 42 of that. The
  // missing 42 goes out after the count: 4700 - 42 = 4658. The difference stays at -92, as the
  // expected cash falls by 42 too.
  expect((await bookOf(TODAY)).days).toEqual([{ ...day, cashIn: 0, balance: 4658 }]);
});

it('gives back the money of a cancelled bill, but not that of an expense that a count had found unpaid', async () => {
  await count(1000);
  const bill = await sell();
  const typedTwice = await spend(300);
  // With the typed expense the book expects 1000 + 42 - 300 = 742, so the 1042 in the drawer looks
  // like 300 too much.
  expect(await count(1042)).toMatchObject({ difference: 300 });

  await cancel(typedTwice);
  // A cancelled expense drops out of the expected cash, which becomes 1042. The balance stays,
  // because it goes on from the count.
  expect((await bookOf(TODAY)).days[0]).toMatchObject({ difference: 0, balance: 1042 });
  await ask('POST', `/sales/invoices/${bill.id}/cancel`, { reason: 'Billed twice' });
  // The bill's 42 was really in the drawer when it was counted, so giving it back lowers the
  // balance to 1000.
  expect((await bookOf(TODAY)).days[0].balance).toBe(1000);
  await cancel(await spend(50));
  expect(await count(1000)).toMatchObject({ difference: 0 });
});

it('knows that cash which is written down a day late had moved before the count; typed by mistake, it never had', async () => {
  await count(1000);
  expect(await count(1030)).toMatchObject({ difference: 30 });
  pharmacy.clock.now += DAY_MS;
  const [supplier] = pharmacy.state.suppliers.all();
  // Holds the date under both names, since a collection has `receivedOn` and a supplier payment
  // `paidOn`.
  const late = { allowAdvance: true, receivedOn: TODAY, paidOn: TODAY };
  const collect = (amount: number) =>
    ask('POST', '/customers/collections', { ...late, customerId: 'c-1', ...tender('cash', amount) });
  await collect(50);
  await ask('POST', '/purchasing/supplier-payments', {
    ...late,
    supplierId: supplier?.id,
    ...tender('cash', 20),
  });
  // 1000 + 50 - 20 = 1030 explains the surplus of 30. The balance isn't raised again, since the
  // count already included this money.
  const evening = { cashIn: 50, cashOut: 20, difference: 0, balance: 1030 };
  expect((await bookOf(TODAY)).days).toMatchObject([evening]);

  const { id } = await collect(500);
  await ask('POST', `/customers/collections/${id}/cancel`, { reason: 'Typed wrong' });
  // The wrong 500 and its cancellation must offset each other in the day's expected cash as well
  // as in what its count holds as moved before.
  expect((await bookOf(TODAY)).days).toMatchObject([{ difference: 0, balance: 1030 }]);
  expect(await count(1030)).toMatchObject({ difference: 0 });
});

it.each([
  ['cash', 'credit', 1021],
  ['credit', 'cash', 979],
  ['cash', 'cash', 1000],
])(
  'follows a cancelled bill, paid by %s and partly given back by %s',
  async (paidBy, givenBackBy, balance) => {
    // Half of a bill of 42 comes back for 21 before the bill is cancelled. Paid in cash and
    // refunded on credit, 42 came in and only 21 goes out again: 1021. Sold on credit and refunded
    // in cash, 21 is missing: 979. With cash both ways everything has gone back: 1000.
    await count(1000);
    const { id: invoiceId } = await sell(paidBy, 'c-1');
    await ask('POST', '/sales/returns', {
      invoiceId,
      reason: 'NotNeeded',
      lines: [{ invoiceLineNumber: 1, units: 10, restock: true }],
      refunds: [tender(givenBackBy, 21)],
      expectedRefund: 21,
    });
    await ask('POST', `/sales/invoices/${invoiceId}/cancel`, { reason: 'Billed twice' });
    expect((await bookOf(TODAY)).days[0].balance).toBe(balance);
  },
);

it('answers the same count with the shortage that it found, also when the first answer was lost', async () => {
  await count(5000);
  const sent = {
    ...manager,
    body: { branchId: 'kothrud', date: null, counted: 4908, note: null },
    headers: { 'idempotency-key': 'evening-count' },
  };
  // `pharmacy.ask` is called directly here, which leaves the clock alone, so the minute is added
  // by hand.
  pharmacy.clock.now += 60_000;
  const first = await pharmacy.ask('POST', '/accounts/cash-counts', sent);
  expect(first.body.difference).toBe(-92);
  // Were the repeated request counted anew, it would be compared with the 4908 just recorded and
  // answer a difference of 0, hiding the shortage.
  expect((await pharmacy.ask('POST', '/accounts/cash-counts', sent)).body).toEqual(first.body);
});
