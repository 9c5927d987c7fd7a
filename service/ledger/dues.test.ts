/*
 * Checks how payments are spread over debts and what counter-entries do to them, as of a fixed
 * day.
 */
import { addUp, duesOf } from './dues';
import { undoing, type LedgerEntry } from './ledgerEntry';

const TODAY = '2026-03-10';

const entry = (amount: number, dueDate: string | null, sourceId = `${dueDate} ${amount}`): LedgerEntry => ({
  id: `${dueDate} ${amount}`,
  organizationId: 'o',
  branchId: 'b',
  partyId: 'c',
  type: amount > 0 ? 'CreditSale' : 'Collection',
  date: '2026-02-01',
  dueDate,
  amount,
  reference: null,
  sourceId,
  paymentMethodId: null,
});

/**
 * One debt is overdue on TODAY, one falls due on the seventh day, which still counts as within the
 * week, and one later.
 */
const DEBTS = [entry(300.1, '2026-03-01'), entry(200.2, '2026-03-17'), entry(100, '2026-04-20')];

// In the second row 350.1 settles the 300.1 and 50 of the 200.2, so 150.2 stays due.
it.each([
  [0, { balance: 600.3, overdue: 300.1, dueWithin7Days: 200.2, oldestUnpaidDueDate: '2026-03-01' }],
  [-350.1, { balance: 250.2, overdue: 0, dueWithin7Days: 150.2, oldestUnpaidDueDate: '2026-03-17' }],
  [-700, { balance: -99.7, overdue: 0, dueWithin7Days: 0, oldestUnpaidDueDate: null }],
])('settles the oldest debts with a payment of %d', (payment, dues) => {
  expect(duesOf(addUp([entry(payment, null), ...DEBTS]), TODAY)).toEqual(dues);
});

it('owes what a bounced cheque had paid since its old day, and lets a cancelled sale pay for nothing else', () => {
  const cheque = entry(-300.1, null, 'receipt');
  const sale = entry(80, '2026-04-01', 'bill');
  // Each counter-entry keeps the sourceId of its entry, so the two add up to zero as one document.
  const undone = [undoing(cheque, 'CollectionCancelled', TODAY), undoing(sale, 'SaleCancelled', TODAY)];
  expect(duesOf(addUp([...DEBTS, cheque, sale, ...undone]), TODAY)).toEqual(duesOf(addUp(DEBTS), TODAY));
});
