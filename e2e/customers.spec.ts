/*
 * Follows customers' accounts from the first entry through credit, reminders, payments and
 * cancellation, and has two devices edit one customer. customersOn gathers the steps on the
 * customer screens, and counterOn makes the sales that put money on an account. nextChat catches
 * the chat that a reminder opens and answers it locally, so no message leaves the browser. The
 * balance links the steps: it goes from ₹0.00 to ₹310.00, down to ₹110.00, and back when the
 * receipt is cancelled.
 */
import type { Page } from '@playwright/test';

import { CHAT_URL } from '@/api/config';

import { counterOn } from './counter';
import { expectAccessible } from './expectAccessible';
import { expect, test } from './journey';
import { SHOWCASE } from '../service/demo/showcase';

/** The customers' screens as the staff use them. */
function customersOn(page: Page) {
  // A locator is looked up anew at each use, so this one stays valid across reloads and changes of
  // customer.
  const balance = page.getByTestId('customer-balance');

  // Needs a screen on which the tabs are in reach, which is why the journeys load the start page
  // before coming here from elsewhere.
  async function openList(): Promise<void> {
    await page.getByTestId('tab-More').click();
    await page.getByTestId('customers-item').click();
  }

  return {
    balance,
    openList,

    // Waits for the balance, so that the caller can act on the customer's page at once.
    async openPage(name: string) {
      await openList();
      await page.getByTestId('customer-list-search').fill(name);
      await page.getByTestId('customer-list').getByRole('button', { name }).first().click();
      await expect(balance).toBeVisible();
    },

    // The keys are the labels exactly as shown, "(optional)" included. The form is left open and
    // unsaved, so a caller can fill in more before saving.
    async add(fields: Record<string, string>) {
      await openList();
      await page.getByTestId('customer-list-add').click();
      for (const [label, text] of Object.entries(fields)) {
        await page.getByLabel(label, { exact: true }).fill(text);
      }
    },
  };
}

/** Opens a chat; gives the text that it is to say, and to whom. */
async function nextChat(page: Page, open: () => Promise<void>): Promise<{ to: string; text: string }> {
  // The route belongs to the context because the chat opens in a page of its own, which a route on
  // the first page would not cover.
  await page.context().route(`${CHAT_URL}/**`, (route) => route.fulfill({ body: 'The chat' }));
  // The wait starts before the press, or a chat that opens quickly would be missed.
  const opening = page.context().waitForEvent('page');
  await open();
  const chat = await opening;
  // A new tab can still be blank when its event arrives, so the address is read only after it has
  // moved to the chat.
  await chat.waitForURL(`${CHAT_URL}/**`);
  const { pathname, searchParams } = new URL(chat.url());
  await chat.close();
  // The path without its slash is the number: "/919823011223" gives "919823011223". The text comes
  // back from searchParams already decoded.
  return { to: pathname.slice(1), text: searchParams.get('text') ?? '' };
}

test('a customer buys on account, is reminded, pays, and the payment is taken back', async ({
  page,
  pharmacy,
  signIn,
}) => {
  const customers = customersOn(page);
  const counter = counterOn(page);
  await signIn('owner');
  await customers.add({ Name: 'Asha Kulkarni', 'Mobile (optional)': '98230 11223' });
  await page.getByRole('button', { name: 'Add customer' }).last().click();
  await expect(customers.balance).toHaveText('₹0.00');

  await page.goto('/');
  await counter.open();
  await page.getByRole('button', { name: 'Add customer' }).click();
  // The number was saved with a space and is searched without one. Nobody clicks a result here:
  // the complete number has to be enough to put the customer on the bill.
  await page.getByTestId('customer-search').fill('9823011223');
  await counter.add(SHOWCASE.belowMrp);
  await page.getByTestId('cart-0-quantity').fill('2');
  await counter.pay();
  // The payment is not split, so the whole ₹310.00 goes on account and becomes the balance below.
  await counter.payment.getByText('Credit (khata)').last().click();
  await counter.save();
  await counter.savedNumber();

  await page.goto('/');
  await customers.openList();
  await page.getByRole('button', { name: 'Who owes money' }).click();
  const { to, text } = await nextChat(page, () =>
    page.getByRole('button', { name: 'Send reminder to Asha Kulkarni' }).click(),
  );
  // The ten digits that were entered get the country code 91 in front, without spaces or a plus
  // sign.
  expect(to).toBe('919823011223');
  expect(text).toBe(
    'Hello Asha Kulkarni, this is a reminder from Kothrud: ₹310.00 is due on your account. Thank you.',
  );
  await expectAccessible(page);

  await page.getByTestId('receivables-screen').getByRole('button', { name: 'Asha Kulkarni' }).first().click();
  await expect(customers.balance).toHaveText('₹310.00');
  await expect(page.getByText('Credit limit ₹5,000.00')).toBeVisible();
  await expect(page.getByTestId('customer-detail').getByText(/overdue|due this week/)).toHaveCount(0);
  await expectAccessible(page);

  const payment = page.getByRole('dialog', { name: 'Payment received' });
  const record = payment.getByRole('button', { name: 'Record' });
  await page.getByRole('button', { name: 'Record payment received' }).click();
  // ₹400 is more than the ₹310 owed, so the dialog must refuse it and stay open for a smaller
  // amount.
  await payment.getByLabel('Amount (₹)').fill('400');
  await expect(payment.getByText('Loyalty points')).toHaveCount(0);
  await payment.getByText('UPI', { exact: true }).click();
  await record.click();
  await expect(payment.getByText(/^More than the ₹310.00 owed/)).toBeVisible();
  await expectAccessible(page);

  await payment.getByLabel('Amount (₹)').fill('200');
  const faults = `${pharmacy.url}/dev/faults`;
  // The answer is dropped after the server has handled the payment, and without a number of times
  // this lasts until the faults are deleted.
  await page.request.post(faults, { data: { match: 'POST /api/v1/customers/collections', drop: 'answer' } });
  await record.click();
  await expect(payment.getByText(/^Can't reach the server/)).toBeVisible({ timeout: 15_000 });
  await page.request.delete(faults);
  await record.click();
  await expect(page.getByText(/^Receipt .+ recorded$/)).toBeVisible();
  // 310 − 200 = 110 shows that the payment counted once, although Record was pressed again after
  // its answer was lost.
  await expect(customers.balance).toHaveText('₹110.00');

  await page.getByText('Payments', { exact: true }).click();
  await page.getByRole('button', { name: 'Cancel receipt' }).click();
  // The page and the dialog both have a button of this name, so the second press is looked for
  // inside the dialog.
  const cancel = page.getByRole('dialog', { name: /^Cancel receipt/ });
  await cancel.getByRole('button', { name: 'Cancel receipt' }).click();
  await expect(cancel.getByText('Say why (e.g. cheque bounced).')).toBeVisible();
  await cancel.getByLabel('Reason').fill('Wrong customer');
  await cancel.getByRole('button', { name: 'Cancel receipt' }).click();
  // Cancelling puts the ₹200 back: 110 + 200 = 310.
  await expect(customers.balance).toHaveText('₹310.00');
  await expect(page.getByText(/cancelled: Wrong customer/)).toBeVisible();
});

test('a business of another state is billed with its own tax, and two people edit it without undoing each other', async ({
  page,
  elsewhere,
  signIn,
}) => {
  const customers = customersOn(page);
  const counter = counterOn(page);
  await signIn('owner');
  await customers.add({ Name: 'Shree Clinic', 'Mobile (optional)': '98220 33445' });
  await page.getByRole('switch', { name: /^Business customer/ }).click();
  // Typed in small letters on purpose. The first two digits of a GSTIN are the state's code, and
  // 29 is Karnataka.
  await page.getByLabel('GSTIN', { exact: true }).fill('29aaqfs4410m1zn');
  await expect(page.getByText('State: Karnataka')).toBeVisible();
  const save = page.getByTestId('customer-save');
  await save.click();
  await expect(page.getByText("A business customer's invoices need their address.")).toBeVisible();
  await expectAccessible(page);
  await page.getByLabel('Address line 1').fill('8 MG Road');
  await page.getByLabel('City / town').fill('Bengaluru');
  await page.getByLabel('PIN code').fill('560001');
  await save.click();
  await expect(page.getByText('Customer added')).toBeVisible();
  await expect(customers.balance).toBeVisible();

  await signIn('cashier', elsewhere);
  await customersOn(elsewhere).openPage('Shree Clinic');
  // Both devices open the form before either saves, so both start from the same version. Opened
  // later, the owner's form would already hold the new number and there would be no conflict.
  for (const device of [page, elsewhere]) await device.getByRole('button', { name: 'Edit' }).click();
  // The comma makes the limit unacceptable, and the refusal must leave the form open to be
  // corrected.
  await page.getByLabel('Credit limit (optional)').fill('10,000');
  await save.click();
  await expect(page.getByText(/^Credit limit must be 0 or more/)).toBeVisible();
  await page.getByLabel('Credit limit (optional)').fill('10000');
  await elsewhere.getByLabel('Mobile (optional)').fill('98220 33446');
  // The cashier saves first, which makes the owner's form the outdated one.
  await elsewhere.getByTestId('customer-save').click();
  await expect(elsewhere.getByText('Customer saved')).toBeVisible();
  await save.click();
  await expect(page.getByText(/^A newer version was saved meanwhile/)).toBeVisible();

  await page.goto('/');
  await counter.open();
  await page.getByRole('button', { name: 'Add customer' }).click();
  // This is the number that the cashier saved. Finding the customer by it shows that the owner's
  // refused save did not bring the old one back.
  await page.getByTestId('customer-search').fill('9822033446');
  await counter.add(SHOWCASE.belowMrp);
  await page.getByTestId('cart-0-quantity').fill('2');
  // A sale to another state bears one undivided tax, so the amount stands alone and no CGST
  // appears beside it.
  await expect(page.getByText('₹14.76')).toBeVisible();
  await expect(page.getByText('CGST')).toHaveCount(0);
});

test('patients are reminded of their medicines in the language of the shop', async ({ page, signIn }) => {
  await signIn('cashier');
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByRole('button', { name: 'हिन्दी' }).click();
  // The language has just changed, so test ids are used from here on where a label would be
  // translated.
  await page.getByTestId('customers-item').click();
  await expectAccessible(page);
  await page.getByTestId('customers-refills').click();
  const { text } = await nextChat(page, () => page.getByRole('button', { name: 'WhatsApp' }).first().click());
  // The name in the middle is left open, because the first patient on the list can be anybody.
  expect(text).toMatch(/^नमस्ते .+ जी 🙏/);
  await expectAccessible(page);
});
