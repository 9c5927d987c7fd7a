/*
 * Drives the quote loop with a server and a clock that stand still until a test moves them. A bill
 * goes in through `follow`; ending the typing pause lets the loop ask, and each request then waits
 * in a list until it is answered or refused by its index, counted from 0. What the counter would
 * show is read from `loop.get()`. The order matters: without an ended pause there is no request to
 * answer, so an index is only good after `typingPauses`.
 */
import { ApiError } from '@/api/ApiError';
import { testProduct } from '@/testing/products';

import { createQuoteLoop, isCurrent } from './createQuoteLoop';
import type { SaleQuote } from './saleQuote';
import { newLine } from '../bill/addToBill';
import type { Bill } from '../bill/bill';
import { newBill } from '../bill/openBills';
import type { SaleRequest } from '../bill/saleRequest';

const dolo = testProduct({ id: 'dolo', name: 'Dolo 650' });
const syrup = testProduct({ id: 'syrup', name: 'Cough Syrup', requiresPrescription: true });
/**
 * Made once for all tests, so that a bill with another quantity still has the same line key; the
 * last test compares that key with `refusedLine`.
 */
const [tablets, bottle] = [newLine(dolo), newLine(syrup)];

/**
 * `change` is spread last: where it brings lines of its own, `quantity` has no effect.
 */
const billWith = (quantity: string, change: Partial<Bill> = {}): Bill => ({
  ...newBill(1),
  lines: [{ ...tablets, quantity }],
  ...change,
});

/** A counter whose server and clock do what the test says. */
function openLoop() {
  // Entries are never taken out, so a test can still answer a request that has been overtaken.
  const asked: { sale: SaleRequest; answer: (payable: number) => void; refuse: (error: Error) => void }[] =
    [];
  let pauses: (() => void)[] = [];
  const loop = createQuoteLoop({
    branchId: 'main',
    ask: (sale) =>
      new Promise((resolve, refuse) => {
        // Holds just what sorting a quote by lines reads, and the payable amount that tells one
        // answer from another; hence the cast.
        const answer = (payable: number) =>
          resolve({
            payable,
            warnings: [],
            lines: [{ requestLine: 1, productId: 'dolo', net: payable }],
          } as unknown as SaleQuote);
        asked.push({ sale, answer, refuse });
      }),
    pause: () => new Promise((resolve) => pauses.push(resolve)),
  });
  // `setImmediate` fires after the waiting promise callbacks, so the loop has dealt with an answer
  // before the test looks at its state.
  const settle = () => new Promise((resolve) => setImmediate(resolve));
  return {
    loop,
    quantities: () => asked.map(({ sale }) => sale.lines[0]?.quantity),
    async typingPauses() {
      // Overtaken pauses end here too; the loop must drop those by itself.
      pauses.forEach((end) => end());
      pauses = [];
      await settle();
    },
    async answer(index: number, payable: number) {
      asked[index]?.answer(payable);
      await settle();
    },
    async refuse(index: number, ...shortages: string[]) {
      const code = shortages.length > 0 ? 'stock.insufficient' : 'sales.pack_invalid';
      const detail = shortages.join('\n') || "Line 1: choose one of Dolo 650's packs.";
      asked[index]?.refuse(new ApiError({ status: 422, code, detail }));
      await settle();
    },
  };
}

test('a burst of typing is priced once, and an overtaken answer changes nothing', async () => {
  const { loop, quantities, typingPauses, answer } = openLoop();
  loop.follow(billWith('1'));
  loop.follow(billWith('12'));
  await typingPauses();
  // Both pauses have ended, but only the turn for 12 was still the latest.
  expect(quantities()).toEqual([12]);

  loop.follow(billWith('2'));
  // Answers the request for 12 when the bill already says 2, so 120 must not appear.
  await answer(0, 120);
  expect(loop.get().quote).toBeNull();
  await typingPauses();
  await answer(1, 20);
  expect(loop.get()).toMatchObject({ quote: { payable: 20 }, isPricing: false });
  expect(isCurrent(loop.get())).toBe(true);
});

test('an old price stays in sight beside a half-typed quantity, but is not to be paid', async () => {
  const { loop, typingPauses, answer } = openLoop();
  loop.follow(billWith('1'));
  await typingPauses();
  await answer(0, 10);

  // A blank quantity gives no request. The price stops being current at once, but is cleared only
  // after the pause, because a field is blank for a moment while it is retyped.
  loop.follow(billWith(''));
  expect(loop.get().quote?.payable).toBe(10);
  expect(isCurrent(loop.get())).toBe(false);
  await typingPauses();
  expect(loop.get().quote).toBeNull();
});

test('nothing of one bill is shown on the next', async () => {
  const { loop, typingPauses, answer } = openLoop();
  loop.follow(billWith('1'));
  await typingPauses();
  // The new number resets the state and overtakes the request of bill 1, whose answer of 10 then
  // comes too late.
  loop.follow({ ...billWith('3'), number: 2 });
  await answer(0, 10);
  expect(loop.get().quote).toBeNull();

  await typingPauses();
  await answer(1, 30);
  // A bill without lines is cleared at once, with no pause to wait for.
  loop.follow({ ...newBill(2), lines: [] });
  expect(loop.get()).toMatchObject({ quote: null, isPricing: false });
});

test('a prescription medicine waits for its patient, and everything for a connection', async () => {
  const { loop, quantities, typingPauses } = openLoop();
  const prescription = { doctorName: 'Dr Rao', registration: '', patientName: '' };
  loop.follow(billWith('1', { lines: [bottle], prescription }));
  await typingPauses();
  expect(quantities()).toEqual([]);

  loop.setOnline(false);
  // Now there is a request, but offline it is kept and not sent; `setOnline(true)` takes it up
  // again.
  loop.follow(billWith('1', { lines: [bottle], prescription: { ...prescription, patientName: 'Asha' } }));
  await typingPauses();
  expect(quantities()).toEqual([]);
  expect(loop.get().isPricing).toBe(false);

  loop.setOnline(true);
  await typingPauses();
  expect(quantities()).toEqual([1]);
});

test('a shortage marks its lines, and is explained when somebody else has just sold the goods', async () => {
  const { loop, typingPauses, refuse } = openLoop();
  const lines = [{ ...tablets }, { ...newLine(testProduct({ id: 'zinc', name: 'Zinc 20' })) }];
  loop.follow(billWith('1', { lines }));
  await typingPauses();
  const shortages = [
    'Line 1: only 4 tablets of Dolo 650 can be sold here (unexpired).',
    'Line 2: only 0 strips of Zinc 20 can be sold here (unexpired).',
  ];
  await refuse(0, ...shortages);
  // No message yet: nobody has reported a change of stock, so the cashier simply asked for too
  // much.
  expect(loop.get()).toMatchObject({ shortProducts: ['dolo', 'zinc'], stockMessage: null });

  // A product that isn't on the bill starts no new pricing.
  loop.stockChanged(['another']);
  expect(loop.get().isPricing).toBe(false);
  loop.stockChanged(['zinc']);
  await typingPauses();
  await refuse(1, ...shortages);
  expect(loop.get().stockMessage).toBe(
    'Stock changed: only 4 tablets of Dolo 650 and no Zinc 20 left. Change the quantity, batch or remove it before taking payment.',
  );
});

test('a bill that may be saved keeps its price, whatever its own sale does to the stock, until it is refused', async () => {
  const { loop, quantities, typingPauses, answer } = openLoop();
  const bill = billWith('1');
  loop.follow(bill);
  await typingPauses();
  await answer(0, 12);

  // Any object here marks the bill as sent. The stock change is then only remembered, and the
  // price is asked for once the bill comes back without it.
  loop.follow({ ...bill, unanswered: {} as Bill['unanswered'] });
  loop.stockChanged(['dolo']);
  await typingPauses();
  expect(quantities()).toEqual([1]);
  expect(loop.get()).toMatchObject({ quote: { payable: 12 }, isPricing: false });

  loop.follow(bill);
  await typingPauses();
  // The request is the same as before, yet it is asked again because of the remembered change.
  expect(quantities()).toEqual([1, 1]);
});

test('a refusal of one line marks it, and takes away the shortage that was mended', async () => {
  const { loop, typingPauses, refuse } = openLoop();
  loop.follow(billWith('9'));
  await typingPauses();
  await refuse(0, 'Line 1: only 4 tablets of Dolo 650 can be sold here (unexpired).');
  loop.follow(billWith('1'));
  await typingPauses();
  await refuse(1);
  expect(loop.get()).toMatchObject({ shortProducts: [], refusedLine: tablets.key });
});
