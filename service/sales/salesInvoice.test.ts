/*
 * Checks what cancelling an invoice would undo, calling `reversalOf` directly with small made-up
 * invoices and returns.
 */
import { reversalOf } from './salesInvoice';

const PAID = { payments: [], pointsSpent: 0 };
const LINE = { batchId: 'b', locationId: 'shop', baseUnits: 10, returnedUnits: 0 };

// Each pair is a refund and the share of it credited to the account. The result is the smaller of
// two remainders, never below 0: in the last case 100.5 - 20 = 80.5 of credit, but only 100.5 -
// 60.2 = 40.3 of the bill.
it.each([
  ['all on credit', { payable: 100, creditAmount: 100 }, [], 100],
  ['paid in cash', { payable: 100, creditAmount: 0 }, [], 0],
  ['half on credit, and some credited since', { payable: 100, creditAmount: 50 }, [[30, 30]], 20],
  ['half on credit, and most given back in cash', { payable: 100, creditAmount: 50 }, [[70, 0]], 30],
  ['paid in cash, but credited to the account', { payable: 100, creditAmount: 0 }, [[30, 30]], 0],
  [
    'given back in two ways',
    { payable: 100.5, creditAmount: 100.5 },
    [
      [20, 20],
      [40.2, 0],
    ],
    40.3,
  ],
])('cancelling takes off the account what is still there: %s', (_, amounts, given, credit) => {
  const returns = given.map(([refund = 0, creditedToAccount = 0]) => ({
    refund,
    refunds: [],
    creditedToAccount,
  }));
  expect(reversalOf({ ...PAID, ...amounts, lines: [] }, returns).credit).toBe(credit);
});

it('puts back only what has not come back already', () => {
  // The line that came back whole is left out, not listed with 0. Plain subtraction gives 10 - 9.9
  // = 0.0999…, so expecting exactly 0.1 requires rounding.
  const lines = [LINE, { ...LINE, returnedUnits: 9.9 }, { ...LINE, returnedUnits: 10 }];
  const { stock } = reversalOf({ ...PAID, payable: 0, creditAmount: 0, lines }, []);
  expect(stock.map(({ units }) => units)).toEqual([10, 0.1]);
});
