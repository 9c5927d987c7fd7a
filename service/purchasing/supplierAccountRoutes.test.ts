/*
 * Tests a supplier's account through requests to a test pharmacy: opening balance, payments,
 * cancellations and the statement that follows from them. Each test opens a pharmacy of its own
 * and closes it at the end. The helpers return only the body of a response, so a refusal is
 * recognised by its code. The dates rely on the pharmacy's today being 10 March 2026: a payment on
 * that day is accepted, and one on the 11th is refused as future.
 */
import { bucketOf, type Payable } from '@/features/purchasing/payables/payable';

import { PHARMACY } from '../demo/organizations';
import { BANK_TRANSFER } from '../demo/settings';
import { openTestPharmacy } from '../testPharmacy';

const UPI = `${PHARMACY}-upi`;
/**
 * Spread first in each request, so that a helper can put another user in place of the owner.
 */
const OWNER = { as: 'owner', branch: 'kothrud' };

/** A supplier who is owed 335.16 rupees since the first of March. */
async function openAccount() {
  const pharmacy = await openTestPharmacy();
  const { ask } = pharmacy;
  const supplier = { name: 'Vaidehi Pharma', stateCode: '27', paymentTermsDays: 30 };
  const { body: vaidehi } = await ask('POST', '/suppliers', { ...OWNER, body: supplier });
  const path = `/suppliers/${vaidehi.id}`;
  // Nothing is owed until a test calls this. The defaults are due on 1 March and so already
  // overdue, and a test passes only the fields it wants to change.
  const setOpening = async (changes: object = {}, as = 'owner') => {
    const body = { amount: 335.16, asOf: '2026-02-20', dueDate: '2026-03-01', ...changes };
    return (await ask('PUT', `${path}/opening-balance`, { ...OWNER, as, body })).body;
  };
  // The default of 200 is less than the 335.16 owed, so it needs no leave to pay ahead.
  const pay = async (changes: object = {}) => {
    const terms = { paidOn: '2026-03-10', amount: 200, paymentMethodId: UPI };
    const body = { branchId: 'kothrud', supplierId: vaidehi.id, ...terms, ...changes };
    return (await ask('POST', '/purchasing/supplier-payments', { ...OWNER, body })).body;
  };
  const cancel = async (id: string, reason: string, as = 'owner') =>
    (await ask('POST', `/purchasing/supplier-payments/${id}/cancel`, { ...OWNER, as, body: { reason } }))
      .body;
  const statement = async () => (await ask('GET', `${path}/statement`, OWNER)).body;
  return { ...pharmacy, setOpening, pay, cancel, statement };
}

it('keeps more than is owed as an advance, and owes it again since its old day when the payment is cancelled', async () => {
  const { setOpening, pay, cancel, statement, close } = await openAccount();
  // Kept so that the dues can be compared again after the cancellation.
  const owed = await setOpening();
  expect(owed).toMatchObject({
    supplierName: 'Vaidehi Pharma',
    paymentTermsDays: 30,
    closingBalance: 335.16,
    dues: { overdue: 335.16, oldestUnpaidDueDate: '2026-03-01' },
  });

  // 400 is more than the 335.16 owed, so it is refused until the advance is allowed. The balance
  // is then 335.16 - 400 = -64.84.
  expect(await pay({ amount: 400 })).toMatchObject({ code: 'supplier_payment.exceeds_balance' });
  const payment = await pay({ amount: 400, allowAdvance: true });
  expect(payment).toMatchObject({ status: 'Posted', paymentMethodName: 'UPI' });
  expect(await statement()).toMatchObject({
    closingBalance: -64.84,
    lines: [{ type: 'OpeningBalance' }, { type: 'Payment', amount: -400, reference: payment.number }],
  });

  // A blank reason and a user without the permission must both leave the payment posted, or the
  // third attempt couldn't cancel it.
  expect(await cancel(payment.id, ' ')).toMatchObject({ code: 'supplier_payment.reason_required' });
  expect(await cancel(payment.id, 'Bounced', 'stock')).toMatchObject({ code: 'auth.permission_denied' });
  expect(await cancel(payment.id, 'Bounced')).toMatchObject({ status: 'Cancelled', cancelReason: 'Bounced' });
  expect(await cancel(payment.id, 'Bounced')).toMatchObject({ code: 'supplier_payment.already_cancelled' });
  // The dues must match in full, including the oldest due date of 1 March: a debt dated from the
  // cancellation would fail here.
  expect(await statement()).toMatchObject({ closingBalance: 335.16, dues: owed.dues });
  await close();
});

it('takes nothing but money that was really paid', async () => {
  const { setOpening, pay, close } = await openAccount();
  await setOpening();
  // Each case changes one field of a payment that would otherwise pass, so the code belongs to
  // that change. The bank transfer is refused for want of a reference, which UPI doesn't need.
  const refusals: [changes: object, code: string][] = [
    [{ amount: 0 }, 'amount_invalid'],
    [{ paidOn: '2026-03-11' }, 'date_future'],
    [{ paymentMethodId: `${PHARMACY}-credit` }, 'method_invalid'],
    [{ paymentMethodId: `${PHARMACY}-points` }, 'method_invalid'],
    [{ paymentMethodId: BANK_TRANSFER }, 'reference_required'],
  ];
  for (const [changes, code] of refusals) {
    expect(await pay(changes)).toMatchObject({ code: `supplier_payment.${code}` });
  }
  await close();
});

it('takes an opening balance once, and none from tomorrow', async () => {
  const { setOpening, close } = await openAccount();
  expect(await setOpening({}, 'stock')).toMatchObject({ code: 'auth.permission_denied' });
  expect(await setOpening({ amount: 0 })).toMatchObject({ code: 'supplier_ledger.amount_invalid' });
  expect(await setOpening({ asOf: '2026-03-11' })).toMatchObject({
    code: 'supplier_ledger.opening_date_future',
  });
  // The refusals above must not use up the one opening. A negative amount means the supplier was
  // paid ahead, so nothing is overdue even though the due date has passed.
  expect(await setOpening({ amount: -500 })).toMatchObject({ closingBalance: -500, dues: { overdue: 0 } });
  // The same request succeeds on a new account, so only the earlier opening can be the reason for
  // this refusal.
  expect(await setOpening()).toMatchObject({ code: 'supplier_ledger.opening_exists' });
  await close();
});

it('shows suppliers of every urgency in the demo, and a payment that was taken back', async () => {
  const { ask, state, close } = await openTestPharmacy();
  const { body } = await ask('GET', '/purchasing/payables', OWNER);
  // The set drops repeats and the sorting below makes the order fixed, so the test asks for
  // exactly these five buckets, however many suppliers share one.
  const buckets = new Set((body as Payable[]).map(bucketOf));
  expect([...buckets].sort()).toEqual(['advance', 'later', 'overdue', 'settled', 'week']);
  expect(state.supplierPayments.where({ status: 'Cancelled' })).toHaveLength(1);
  await close();
});
