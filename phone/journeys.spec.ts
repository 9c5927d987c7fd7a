/*
 * Works through the app as its users do, from sign-in to a saved invoice, a posted receipt, a
 * stock count or a recorded payment. Each test runs against a demo pharmacy of its own and finds
 * views by label or testID. It then checks the texts shown, what a screen reader hears, where
 * views lie, or what the service has stored. The steps depend on their order: typed text goes to
 * whichever field has the focus, so a press or a submit has to lead there first.
 */
import { expect, test } from './journey';
import { recordOf } from './recordOf';
import type { Phone } from './startPhone';
import { isField } from './view';
import { serviceAs } from '../e2e/serviceAs';
import { SHOWCASE } from '../service/demo/showcase';
import type { Customer } from '../src/features/customers/customer';
import type { Receivable } from '../src/features/customers/receivables/receivable';

/**
 * Only the beginning is fixed, so a label that goes on after the product's name still matches.
 */
const product = new RegExp(`^${SHOWCASE.everyday}`);

/**
 * Fills the fields one after another in the order they are written, each awaited before the next,
 * because there is only one focus and one keyboard.
 */
async function fill(phone: Phone, fields: Record<string, string>): Promise<void> {
  for (const [name, text] of Object.entries(fields)) await phone.fill(name, text);
}

/** Somebody has a medicine on the bill. */
async function beginBill(phone: Phone, user = 'cashier'): Promise<void> {
  await phone.signIn(user);
  await phone.press('Billing');
  await phone.press('Search or scan');
  await phone.type(SHOWCASE.everyday);
  await phone.press(product);
}

// The device's name becomes part of the test's title, so each entry needs a different one. On its
// side the phone is 360 high: 36 % of that is 130, so the keyboard takes its least height of 180,
// half of the screen.
for (const [device, size] of [
  ['the smallest phone', { width: 320, height: 640 }],
  ['a phone that lies on its side', { width: 740, height: 360 }],
] as const) {
  test(`a cashier sells on ${device}, from the search to the saved invoice`, async ({ startPhone }) => {
    const phone = await startPhone(size);
    await beginBill(phone);
    await phone.press(/^Take payment/);
    await phone.press('Cash received (₹, optional)');
    // Going back here is meant for the keyboard alone, and the payment has to stay open. The next
    // press must bring the keyboard up again, even if the field kept its focus in between.
    await phone.goBack();
    await phone.press('Cash received (₹, optional)');
    expect(phone.keyboard.isUp()).toBe(true);
    await phone.type('100');
    // Checked while the keyboard is up, since on a low screen it could cover the very field that
    // is being typed in.
    expect(phone.finger.reaches(phone.find('Cash received (₹, optional)'))).toBe(true);
    await phone.press('Save invoice');
    // The invoice's number varies, so a pattern stands for it. A matcher like this needs
    // toContainEqual, as toContain compares by identity.
    expect(phone.texts()).toContainEqual(expect.stringMatching(/^Invoice .+ saved$/));
    expect(phone.texts()).toContain('New bill');
    // An error that the app reports and survives would leave the texts above intact, so it is
    // looked for separately.
    expect(phone.errors).toEqual([]);
  });
}

test('a delivery is typed from its bill, saved and posted', async ({ startPhone }) => {
  const phone = await startPhone();
  await phone.signIn('owner');
  await phone.open('Purchasing');
  await phone.press('Receive goods');
  await phone.press('receipt-supplier');
  await phone.press('Matoshree Distributors');
  await fill(phone, { 'receipt-invoice-number': 'MD/9001', 'receipt-invoice-total': '147' });
  await phone.press('rline-0-product');
  await phone.type(SHOWCASE.everyday);
  await phone.press(product);
  // The keyboard leads through the line, and on to the next product.
  for (const text of ['PC9001', '१२२८', '10', '', '21', '14.50', '5']) {
    // The fourth entry is empty: nothing is typed there, and the submit alone passes over that
    // field with its value unchanged.
    if (text) await phone.type(text);
    // Submitting moves the focus on, so the order of the texts above has to be the order of the
    // fields in the line.
    await phone.submit();
  }
  // The last submit has already led on to the next product, which has to be closed before the
  // receipt can be saved.
  await phone.press('Close');
  await phone.press('receipt-save');
  expect(phone.texts()).toContain('Matches invoice');
  await phone.press('receipt-post');
  await phone.press('receipt-post-confirm');
  expect(phone.texts()).toContain('Receipt posted');
  await phone.goBack();
  expect(phone.texts()).toContain('Quick actions');
  expect(phone.errors).toEqual([]);
});

test('a shelf is counted on a tablet, and what is missing goes for approval', async ({ startPhone }) => {
  const phone = await startPhone({ width: 1280, height: 800 });
  await phone.signIn('owner');
  await phone.press('Stock');
  await phone.press('stock-counts');
  await phone.press('Start a count');
  await phone.press('count-location');
  await phone.press(/^Fridge/);
  await phone.press('count-start-confirm');
  // A field without a testID counts as an empty name here, which the pattern refuses, so each
  // entry found has an ID to be filled by.
  const entries = phone.surface.shown(
    (view) => isField(view) && /^count-entry/.test(view.props.testID ?? ''),
  );
  // Without this, a count that shows no entries would pass the loop below with nothing filled in.
  expect(entries.length).toBeGreaterThan(1);
  // The list was taken before any typing, so each field is looked up anew by its testID.
  for (const { props } of entries) await phone.fill(props.testID!, '1');
  await phone.press('Save counts');
  expect(phone.texts()).toContain('Counts saved');
  await phone.press('Submit count');
  expect(phone.texts()).toContain('Differences sent for approval');
  expect(phone.errors).toEqual([]);
});

test('a second tap, however soon, is not taken for an answer to what has just opened', async ({
  startPhone,
}) => {
  const phone = await startPhone();
  await beginBill(phone);
  await phone.press('Increase Packs');
  await phone.finger.pressAgain(80);
  // Here both taps must count: from 1, the press makes 2 and the quick second tap 3. The button is
  // still in its place, unlike those in the steps below.
  expect(phone.find('cart-0-quantity').props.text).toBe('3');

  await phone.press(/^Take payment/);
  // The finger comes down again where the button was, now over the payment that has just opened,
  // and must change nothing there.
  await phone.finger.pressAgain(450);
  expect(phone.texts()).toContain('Fully paid');
  await phone.press('Save invoice');
  expect(phone.texts()).toContainEqual(expect.stringMatching(/^Invoice .+ saved$/));
  // The same after saving: the repeated tap must not set off what now lies under the finger, so
  // the new bill is still on offer.
  await phone.finger.pressAgain(250);
  expect(phone.texts()).toContain('New bill');
  expect(phone.errors).toEqual([]);
});

test('a screen reader gets at the dialog in front, and at nothing behind it', async ({ startPhone }) => {
  const phone = await startPhone();
  await beginBill(phone);
  // Shows that the title can be heard at all; otherwise its absence behind the dialog would prove
  // nothing.
  expect(phone.heard()).toContain('Billing');
  await phone.press(/^Take payment/);
  expect(phone.heard()).toContain('Save invoice');
  expect(phone.heard()).not.toContain('Billing');
  await phone.goBack();
  expect(phone.heard()).toContain('Billing');
});

test('what a toast opens lies in front of the payment, which waits with what was typed', async ({
  pharmacy,
  startPhone,
}) => {
  const phone = await startPhone();
  await beginBill(phone, 'owner');
  await phone.press(/^Take payment/);
  await phone.fill('Cash received (₹, optional)', '500');
  const event = { type: 'adjustment.submitted', branchId: 'kothrud', data: {} };
  const headers = { 'content-type': 'application/json' };
  await fetch(`${pharmacy.url}/dev/notify`, { method: 'POST', headers, body: JSON.stringify(event) });
  // The toast is set off by the service and arrives in its own time, so the texts are read again
  // and again until it is there. The function itself is handed over, not its result.
  await expect.poll(phone.texts).toContain('Review');
  await phone.press('Review');
  expect(phone.texts()).not.toContain('Save invoice');
  expect(phone.heard()).toContain('Damaged');
  // The amount was being typed when the toast came; its keyboard must not stay up over what now
  // lies in front.
  expect(phone.keyboard.isUp()).toBe(false);
  await phone.goBack();
  // The amount that was typed before the detour has to be there still after going back.
  expect(phone.find('pay-0-tendered').props.text).toBe('500');
});

test('somebody who works by ear is led on from the list to the customer, and back after each dialog', async ({
  startPhone,
}) => {
  // Where the keyboard leaves no room for the search's title, it is still heard.
  const phone = await startPhone({ width: 740, height: 360 });
  const { reader } = phone;
  const path: unknown[] = [];
  await phone.signIn('cashier');
  await reader.press('Billing');
  await reader.press('Search or scan');
  expect(reader.place()).toBe('Choose a product');
  // No field is pressed first: opening the search must have given it the focus, since typing
  // without a focused field throws.
  await phone.type(SHOWCASE.everyday);
  for (const name of [product, 'Add customer', /Kamble/, /^Take payment/, 'Save invoice']) {
    await reader.press(name);
    // The place is noted after each of the five presses, so a single comparison below shows the
    // whole way. The product leads back to the search, "Add customer" to the "Customer" dialog,
    // the chosen customer back to the search, and so on.
    path.push(reader.place());
  }
  const search = 'Search or scan';
  expect(path).toEqual([search, 'Customer', search, expect.stringMatching(/^Payment/), search]);
  // The reader stands at the search again, yet the outcome of the sale must still be heard.
  expect(phone.heard()).toContainEqual(expect.stringMatching(/^Invoice .+ saved$/));

  // A second device at the same pharmacy, wide enough for a tablet.
  const tablet = await startPhone({ width: 1280, height: 800 });
  await tablet.signIn('owner');
  await tablet.open('Customers');
  await tablet.reader.press(/Kamble/);
  expect(tablet.reader.place()).toBe('Details');
});

test('above the keyboard stands why a sign-in was refused, who could not be found, and what is wrong with a number', async ({
  pharmacy,
  startPhone,
}) => {
  const phone = await startPhone();
  // The lower edge of a view in the window. As y grows downwards, a value below keyboard.top()
  // means that the view ends above the keyboard.
  const endOf = (testID: string) => {
    const { y, height } = phone.surface.placeOf(phone.find(testID));
    return y + height;
  };
  await phone.fill('login-username', 'owner');
  // Moves from the user's name to the password, so the next text needs no press; the second submit
  // sends the sign-in.
  await phone.submit();
  await phone.type('not my password');
  await phone.submit();
  expect(endOf('login-error')).toBeLessThan(phone.keyboard.top());

  await phone.signIn('owner');
  await phone.open('Customers');
  await phone.fill('customer-list-search', 'Zubin');
  await phone.press('Add “Zubin”');
  expect(phone.find('customer-name').props.text).toBe('Zubin');

  // Opens the screen directly, with parameters that recordOf gets from this pharmacy's service.
  await phone.open('SalesReturnForm', await recordOf(pharmacy.url, 'SalesReturnForm'));
  await phone.fill('return-units-1', '9999');
  // The message has to end before the button begins, so that the button doesn't cover it.
  expect(endOf('return-units-1-message')).toBeLessThan(phone.surface.placeOf(phone.find('Give back')).y);
});

test('a payment whose answer got lost is recorded once, though the app was ended and started anew', async ({
  pharmacy,
  startPhone,
}) => {
  const owner = await serviceAs(pharmacy.url, 'owner');
  const [debtor] = await owner.read<Receivable[]>(owner.ask('/customers/receivables'));
  // Asks the service anew at each call, so the balance is what was really recorded and not what
  // the app shows.
  const owed = async () =>
    (await owner.read<Customer>(owner.ask(`/customers/${debtor?.customerId}`))).balance;
  const before = await owed();
  const pay = async (phone: Phone) => {
    await phone.press('Record payment received');
    await phone.fill('pay-amount', '20');
    // Puts the keyboard away, so that the way of payment below can be pressed.
    await phone.goBack();
    await phone.press('UPI');
    await phone.press('Record');
  };
  const first = await startPhone();
  await first.signIn('owner');
  await first.open('CustomerDetail', { id: debtor?.customerId });
  // The answer is dropped, not the request: the service records the payment while the app only
  // learns that nothing came back. This has to be set before the payment is made.
  const faults = { match: 'POST /api/v1/customers/collections', times: 3, drop: 'answer' };
  await fetch(`${pharmacy.url}/dev/faults`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(faults),
  });
  await pay(first);
  await expect.poll(first.texts).toContainEqual(expect.stringMatching(/^Can't reach the server/));
  first.stop();

  // Only the stored secrets pass to the new start. They keep the owner signed in, which is why no
  // sign-in follows.
  const again = await startPhone({ secrets: first.device.secrets });
  await again.open('CustomerDetail', { id: debtor?.customerId });
  await pay(again);
  expect(again.texts()).toContainEqual(expect.stringMatching(/^This was saved at the first try/));
  // Two attempts, one payment: with 500 owed before, 480 must be left now, not 460.
  expect(await owed()).toBeCloseTo(before - 20, 2);
  // Pressed once more after that message, it is a payment of its own, so the balance falls by 20
  // again.
  await again.press('Record');
  expect(again.texts()).toContainEqual(expect.stringMatching(/^Receipt .+ recorded$/));
  expect(await owed()).toBeCloseTo(before - 40, 2);
});
