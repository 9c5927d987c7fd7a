/*
 * Checks what the till does with a bill after each kind of failed attempt to save its sale. Each
 * test opens its own till on a real bill store with a faked server, sells once or more, and then
 * looks at the outcome and at the marks left on the shown bill. The order of the sell calls
 * matters, because an unanswered sale stays on the bill and is what the next call sends.
 */
import { ApiError } from '@/api/ApiError';
import type { ApiClient } from '@/api/createApiClient';
import { testProduct } from '@/testing/products';

import { createTill } from './createTill';
import { newLine } from '../bill/addToBill';
import type { BillLine } from '../bill/bill';
import { createOpenBills } from '../bill/openBills';
import type { PaidSale } from '../bill/saleRequest';

const sale = { branchId: 'main', expectedPayable: 12 } as PaidSale;

/** A till with one strip on the bill, whose server answers each sale with the next failure. */
function openTill(...failures: ApiError[]) {
  const bills = createOpenBills();
  bills.changeShown(() => ({ lines: [newLine(testProduct({ id: 'dolo', name: 'Dolo 650' }))] }));
  // Each call uses up one failure, so a test lists as many as it makes failing calls.
  const post = jest.fn(async () => {
    throw failures.shift();
  });
  const api = { post } as unknown as ApiClient;
  return {
    bills,
    post,
    ...createTill({ api, bills, quote: { askAgain: async () => {} }, toast: () => () => {} }),
  };
}

// The same 403 ends differently: on a first attempt it settles the sale as refused, but after a
// timeout the earlier request may still have been saved, so the sale stays unanswered.
test('a refusal of the person tells nothing about a sale that was sent before', async () => {
  const forbidden = new ApiError({ status: 403 });
  const { bills, sell } = openTill(forbidden, new ApiError({ code: 'timeout' }), forbidden);
  expect(await sell(sale)).toMatchObject({ end: 'refused' });
  expect(bills.get().shown.unanswered).toBeNull();
  await sell(sale);
  expect(await sell(sale)).toMatchObject({ end: 'unknown' });
  expect(bills.get().shown.unanswered).toMatchObject(sale);
});

test.each([
  ['too busy to save it', { status: 429, code: 'rate_limited' }, 'refused', false],
  ['silent about the invoice', { code: 'no_result' }, 'doubtful', true],
])('a server that is %s does not lock the payment', async (_case, failure, end, isDoubtful) => {
  const { bills, sell } = openTill(new ApiError(failure));
  expect(await sell(sale)).toMatchObject({ end });
  expect(bills.get().shown).toMatchObject({ unanswered: null, isDoubtful });
});

// The time of the first attempt is kept with the unanswered sale, so the second call finds it too
// old and ends without posting. The bill then gets a new key, under which it can be sold as a new
// sale.
test('a sale of yesterday is not sent again, as the server may have forgotten that it is saved', async () => {
  const { bills, post, sell } = openTill(new ApiError({ code: 'timeout' }));
  const { key } = bills.get().shown;
  await sell(sale);
  const tomorrow = Date.now() + 24 * 60 * 60_000;
  jest.spyOn(Date, 'now').mockReturnValue(tomorrow);
  expect(await sell(sale)).toMatchObject({ end: 'doubtful' });
  jest.restoreAllMocks();
  expect(post).toHaveBeenCalledTimes(1);
  expect(bills.get().shown).toMatchObject({ unanswered: null, isDoubtful: true });
  expect(bills.get().shown.key).not.toBe(key);
});

// A strip here holds 10 tablets, and both versions of the line share one key, by which they are
// matched. 15 tablets, then 2 strips is 20 - 15 = 5, no whole strip, so it is left loose; 10
// tablets, then 3 strips leaves 20, which is 2 strips. With 8 after 10 nothing is left.
test.each<[string, Partial<BillLine>, Partial<BillLine>, object[]]>([
  ['a strip, then 15 tablets', {}, { mode: 'loose', quantity: '15' }, [{ mode: 'loose', quantity: '5' }]],
  [
    '15 tablets, then 2 strips',
    { mode: 'loose', quantity: '15' },
    { quantity: '2' },
    [{ mode: 'loose', quantity: '5' }],
  ],
  [
    '10 tablets, then 3 strips',
    { mode: 'loose', quantity: '10' },
    { quantity: '3' },
    [{ mode: 'pack', quantity: '2' }],
  ],
  ['a strip, then 8 tablets', {}, { mode: 'loose', quantity: '8' }, []],
  ['half a strip, then one', { quantity: '0.5' }, {}, [{ mode: 'pack', quantity: '0.5' }]],
])('of %s only the rest is still to be sold', async (_case, sold, now, left) => {
  const { bills, post, sell } = openTill(new ApiError({ code: 'timeout' }));
  const line = newLine(testProduct({ id: 'dolo', name: 'Dolo 650' }));
  bills.changeShown(() => ({ lines: [{ ...line, ...sold }] }));
  await sell(sale);
  bills.changeShown(() => ({ lines: [{ ...line, ...now }] }));
  post.mockResolvedValueOnce({ id: 'invoice', number: 'INV-1' } as never);
  await sell(sale);
  expect(bills.get().shown.lines).toMatchObject(left);
});
