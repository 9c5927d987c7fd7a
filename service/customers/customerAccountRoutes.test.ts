/*
 * Drives the payment, cancelling and statement routes of a test pharmacy over one credit sale of
 * 310 rupees. The opening helper starts the pharmacy, adds the customer, writes the sale and hands
 * back small functions that call the routes and return response bodies, so a refusal is read from
 * its code. Both tests share this helper, but each gets its own pharmacy and closes it at the end.
 * Within a test the balance carries over from call to call, so their order matters.
 */
import { PHARMACY } from '../demo/organizations';
import { openTestPharmacy } from '../testPharmacy';

const UPI = `${PHARMACY}-upi`;

/** A customer of the Kothrud branch who owes 310 rupees. */
async function openAccount() {
  const pharmacy = await openTestPharmacy();
  const { ask, state } = pharmacy;
  const kothrud = { as: 'owner', branch: 'kothrud' };
  const { body: asha } = await ask('POST', '/customers', { ...kothrud, body: { name: 'Asha Kulkarni' } });
  // The sale goes straight into the ledger, with no bill behind it. Its due date lies a week
  // before the day on which the tests pay, so whatever stays unpaid counts as overdue.
  state.customerLedger.put({
    id: 'sale',
    organizationId: PHARMACY,
    partyId: asha.id,
    type: 'CreditSale',
    date: '2026-02-01',
    dueDate: '2026-03-03',
    amount: 310,
    reference: 'SI/1',
    sourceId: 'sale',
    branchId: 'kothrud',
    paymentMethodId: null,
  });
  const pay = async (changes: object = {}) => {
    const body = {
      branchId: 'kothrud',
      customerId: asha.id,
      receivedOn: '2026-03-10',
      amount: 200,
      paymentMethodId: UPI,
      ...changes,
    };
    return (await ask('POST', '/customers/collections', { ...kothrud, body })).body;
  };
  const cancel = async (id: string, reason: string, as = 'owner') =>
    (await ask('POST', `/customers/collections/${id}/cancel`, { as, branch: 'kothrud', body: { reason } }))
      .body;
  const statement = async () => (await ask('GET', `/customers/${asha.id}/statement`, kothrud)).body;
  const receipts = async () =>
    (await ask('GET', `/customers/collections?customerId=${asha.id}`, kothrud)).body.items;
  return { ...pharmacy, pay, cancel, statement, receipts };
}

it('takes a payment off the account, and puts it back when it is cancelled with a reason', async () => {
  const { pay, cancel, statement, receipts, close } = await openAccount();
  const receipt = await pay();
  expect(receipt).toMatchObject({ status: 'Posted', amount: 200, methodName: 'UPI' });
  expect(await statement()).toMatchObject({
    closingBalance: 110,
    dues: { overdue: 110, oldestUnpaidDueDate: '2026-03-03' },
    lines: [
      { type: 'CreditSale', amount: 310, balance: 310 },
      { type: 'Collection', amount: -200, balance: 110, reference: receipt.number, sourceId: receipt.id },
    ],
  });

  // The first two attempts must leave the receipt posted, or the third could not cancel it; the
  // fourth then finds it cancelled already.
  expect(await cancel(receipt.id, ' ')).toMatchObject({ code: 'collection.reason_required' });
  expect(await cancel(receipt.id, 'Bounced', 'cashier')).toMatchObject({ code: 'auth.permission_denied' });
  await cancel(receipt.id, 'Bounced');
  expect(await cancel(receipt.id, 'Bounced')).toMatchObject({ code: 'collection.already_cancelled' });
  expect(await statement()).toMatchObject({ closingBalance: 310, dues: { overdue: 310 } });
  expect(await receipts()).toMatchObject([{ status: 'Cancelled', cancelReason: 'Bounced' }]);
  await close();
});

it('refuses money that can not be right, and an advance that nobody has confirmed', async () => {
  const { pay, statement, close } = await openAccount();
  const refusals: [changes: object, code: string][] = [
    [{ amount: 0 }, 'amount_invalid'],
    [{ amount: 10.005 }, 'amount_invalid'],
    // In India the next day begins at 18:30 UTC; it is still the tenth there.
    [{ receivedOn: '2026-03-11' }, 'date_future'],
    [{ paymentMethodId: `${PHARMACY}-credit` }, 'method_invalid'],
    [{ paymentMethodId: `${PHARMACY}-points` }, 'method_invalid'],
    [{ paymentMethodId: `${PHARMACY}-card`, reference: ' ' }, 'reference_required'],
    [{ amount: 400 }, 'exceeds_balance'],
  ];
  for (const [changes, code] of refusals) {
    // None of these may touch the account: the advance below reaches its balance only if all 310
    // rupees are still owed.
    expect(await pay(changes)).toMatchObject({ code: `collection.${code}` });
  }
  // The amount refused above passes once an advance is allowed, and 310 - 400 leaves 90 in the
  // customer's favour.
  await pay({ amount: 400, allowAdvance: true });
  expect(await statement()).toMatchObject({ closingBalance: -90, dues: { overdue: 0 } });
  await close();
});
