/*
 * Takes whole sales through the browser, from an empty bill to a saved invoice, including those
 * where stock, the connection or the page gives way halfway. A counter from counterOn supplies the
 * usual steps, run in the order open, add, pay, save and savedNumber. It remembers the last
 * invoice message that it read, so a journey keeps one counter per page and asks for the number
 * once per sale. The steps wait for the screen themselves, which is why the journeys contain few
 * waits of their own.
 */
import { counterOn, twoCountersWith } from './counter';
import { expectAccessible } from './expectAccessible';
import { expect, test } from './journey';
import { SHOWCASE } from '../service/demo/showcase';

test('a cashier sells to a regular customer, in cash and on account, and gives change', async ({
  page,
  signIn,
}) => {
  const counter = counterOn(page);
  await signIn('owner');
  await counter.open();
  await page.getByRole('button', { name: 'Add customer' }).click();
  const customer = page.getByTestId(/^customer-pick-/).first();
  // The last line of the button's text is taken as the name, to be looked for again after the
  // sale.
  const name = (await customer.innerText()).split('\n').at(-1) ?? '';
  await customer.click();

  await counter.add(SHOWCASE.everyday);
  await page.getByTestId('cart-0-quantity').fill('3');
  await counter.add(SHOWCASE.prescription);
  // The bill has no price until both fields are filled, so they come before counter.pay, which
  // needs a button with an amount on it.
  await expect(page.getByText('Enter doctor and patient to price this bill')).toBeVisible();
  await page.getByLabel('Doctor', { exact: true }).fill('Dr Kulkarni');
  await page.getByLabel('Patient').fill('Asha');
  await expectAccessible(page);

  await counter.pay();
  await expectAccessible(page);
  // The click must select what the field holds, so that 50 replaces the amount and is not added to
  // its digits. A ₹100 note for ₹50 then leaves ₹50 change.
  await counter.payment.getByLabel('Amount (₹)').click();
  await page.keyboard.type('50');
  await counter.payment.getByRole('button', { name: '₹100', exact: true }).click();
  await expect(counter.payment.getByText('Change ₹50.00')).toBeVisible();
  // Cash covers only ₹50 of the bill. The split adds a row for the rest, and last() picks that
  // row, first for the focus and then for the credit.
  await counter.payment.getByRole('button', { name: 'Split payment' }).click();
  await expect(counter.payment.getByLabel('Amount (₹)').last()).toBeFocused();
  await counter.payment.getByText('Credit (khata)').last().click();
  await counter.save();
  await counter.savedNumber();
  await expect(page.getByText('New bill')).toBeVisible();
  // A customer who stayed on the next bill could be charged for somebody else's medicines.
  await expect(page.getByText(name)).toHaveCount(0);
});

test('a phone shows three lines at once, and what a bill lacks is one tap on the reason away', async ({
  page,
  signIn,
}, { project }) => {
  const counter = counterOn(page);
  const reason = page.getByTestId('billing-pay-reason');
  await signIn('cashier');
  await counter.open();
  for (const product of [SHOWCASE.everyday, SHOWCASE.twoBatches, SHOWCASE.prescription]) {
    await counter.add(product);
  }
  // Ratio 1 asks for the whole line to be in view, not just an edge of it. Other projects skip
  // this check.
  if (project.name === 'phone') {
    for (const line of [0, 1, 2]) {
      await expect(page.getByTestId(`cart-${line}`)).toBeInViewport({ ratio: 1 });
    }
  }
  // The same button leads to whatever is lacking first: the doctor, then the patient once a doctor
  // is entered. The keys go to the focused field, so typing also shows that no second tap is
  // needed.
  await reason.click();
  await expect(page.getByLabel('Doctor', { exact: true })).toBeFocused();
  await page.keyboard.type('Dr Kulkarni');
  await reason.click();
  await expect(page.getByLabel('Patient')).toBeFocused();
  await page.keyboard.type('Asha');
  await expect(counter.payButton).toBeEnabled();

  await page.getByTestId('cart-0-quantity').fill('0');
  await page.getByRole('button', { name: 'Show bill details' }).click();
  // The message has to be out of sight before the press, or the next check would pass without any
  // scrolling.
  await expect(page.getByText('Enter a quantity above 0')).not.toBeInViewport();
  await reason.click();
  await expect(page.getByText('Enter a quantity above 0')).toBeInViewport();
});

test('ten customers are served at once, and nobody is forgotten when the page is loaded again', async ({
  page,
  signIn,
}) => {
  test.slow();
  const counter = counterOn(page);
  const bill = (number: number) => page.getByTestId(`billing-bill-${number}`);
  await signIn('cashier');
  await counter.open();
  for (let number = 1; number <= 10; number++) {
    // Odd bills get one product and even bills the other, so bill 3 is recognised by its medicine
    // after the reload. The tenth bill starts no successor here, because the press after the loop
    // is the one to be refused.
    await counter.add(number % 2 ? SHOWCASE.everyday : SHOWCASE.twoBatches);
    if (number < 10) await page.getByRole('button', { name: /^Start a bill for another customer/ }).click();
  }
  await page.getByRole('button', { name: /^Start a bill for another customer/ }).click();
  await expect(page.getByText('Up to 10 bills can be open at once.')).toBeVisible();
  // Bill 10 is still the open one after the refusal. The 7 marks it, and must survive both the
  // reload and the sale of bill 3.
  await page.getByTestId('cart-0-quantity').fill('7');
  // Bills are stored a moment after the last change.
  await page.waitForTimeout(1000);

  await page.reload();
  await counter.open();
  await expect(page.getByTestId('cart-0-quantity')).toHaveValue('7');
  await bill(3).click();
  await expect(page.getByTestId('cart-0')).toContainText(SHOWCASE.everyday);
  await counter.pay();
  await counter.save();
  await counter.savedNumber();
  // Bills keep their numbers when another one is sold: with bill 3 gone, the tenth is still found
  // under 10, not under 9.
  await bill(10).click();
  await expect(bill(3)).toHaveCount(0);
  await expect(page.getByTestId('cart-0-quantity')).toHaveValue('7');
});

test('two counters want the last strip: one sells it, the other reads what changed and goes on', async ({
  page,
  elsewhere,
}) => {
  const { here, there } = await twoCountersWith(SHOWCASE.lastStrip, page, elsewhere);
  // Both payments are opened before either is saved, so both counters still count on the strip. If
  // the other counter saved first, this one could not get as far as its payment.
  await here.pay();
  await there.pay();
  await there.save();
  await there.savedNumber();

  await expect(here.payment.getByText(/^Stock changed: no Levocetirizine/)).toBeVisible();
  await expect(here.payment.getByRole('button', { name: 'Save invoice' })).toBeDisabled();
  await here.payment.getByRole('button', { name: 'Cancel' }).click();
  await expect(page.getByTestId('cart-0')).toContainText('Not enough stock');
  await page.getByRole('button', { name: `Remove ${SHOWCASE.lastStrip}` }).click();
  await here.add(SHOWCASE.everyday);
  await here.pay();
  await here.save();
  await here.savedNumber();
});

test('something else of the same composition is sold for what is short', async ({ page, signIn }) => {
  const counter = counterOn(page);
  await signIn('owner');
  await counter.open();
  await counter.add(SHOWCASE.short);
  await page.getByRole('button', { name: 'Substitutes available' }).click();
  const substitutes = page.getByRole('dialog', { name: `Instead of ${SHOWCASE.short}` });
  // The bracket after the name tells the substitute's button apart, and the parenthesis is escaped
  // because the name becomes part of a regular expression.
  await substitutes
    .getByRole('button', { name: new RegExp(`^Add ${SHOWCASE.short} \\(`) })
    .first()
    .click();

  await expect(page.getByTestId('cart-1')).toContainText(SHOWCASE.short);
  // Both lines now contain the same name, so the button is looked for inside the first line only.
  await page
    .getByTestId('cart-0')
    .getByRole('button', { name: `Remove ${SHOWCASE.short}` })
    .click();
  await counter.pay();
  await counter.save();
  await counter.savedNumber();
});

test('however the connection breaks, a bill is saved exactly once', async ({ page, pharmacy, signIn }) => {
  test.slow();
  const counter = counterOn(page);
  const faults = `${pharmacy.url}/dev/faults`;
  /** Breaks the connection before the server reads a request, or when its answer is due. */
  const cut = (match: string, drop: 'request' | 'answer', times?: number) =>
    page.request.post(faults, { data: { match, drop, times } });
  // A cut without a number of times lasts until this is called, so a moment that makes one has to
  // mend it before its sale can succeed.
  const mend = () => page.request.delete(faults);
  const sale = 'POST /api/v1/sales/invoices';
  const failure = counter.payment.getByText(/^Can't reach the server/);

  await signIn('cashier');
  await counter.open();
  await counter.add(SHOWCASE.everyday);
  await counter.pay();
  await counter.save();
  // A sale without faults gives the number to count from. If it is 41, the six moments below must
  // end at 47.
  let expected = await counter.savedNumber();

  const moments: Record<string, () => Promise<unknown>> = {
    'while the price is asked for': async () => {
      // The cut comes before the product is added, because adding it is what asks for the price.
      await cut('/sales/quote', 'answer');
      await counter.add(SHOWCASE.everyday);
      await expect(page.getByRole('button', { name: 'Retry pricing' })).toBeVisible();
      await mend();
      // The price comes by itself, sooner or later.
      await counter.pay();
      await counter.save();
    },
    'before the sale arrives': async () => {
      await counter.add(SHOWCASE.everyday);
      await counter.pay();
      // One request is lost and Save is pressed only once, so the sale has to be sent again
      // without the cashier.
      await cut(sale, 'request', 1);
      await counter.save();
    },
    'before the answer comes back': async () => {
      await counter.add(SHOWCASE.everyday);
      await counter.pay();
      // By now the server has handled the sale and only its answer is lost. Sending it again must
      // lead to the same invoice, not to a second one.
      await cut(sale, 'answer', 1);
      await counter.save();
    },
    'for so long that the cashier has to try again': async () => {
      await counter.add(SHOWCASE.everyday);
      await counter.pay();
      await cut(sale, 'answer');
      await counter.save();
      // The long timeout leaves room for what is tried before the failure is shown.
      await expect(failure).toBeVisible({ timeout: 15_000 });
      await mend();
      await counter.save();
    },
    'and the page is loaded again before anybody knows': async () => {
      await counter.add(SHOWCASE.everyday);
      await counter.pay();
      await cut(sale, 'answer');
      await counter.save();
      await expect(failure).toBeVisible({ timeout: 15_000 });
      await mend();
      await page.reload();
      await counter.open();
      await expect(page.getByText(/^This bill may already be saved/)).toBeVisible();
      // The button is looked for on the whole page, whereas counter.save looks only inside the
      // payment dialog.
      await page.getByRole('button', { name: 'Save invoice' }).click();
    },
    'because the pharmacy server loses its power': async () => {
      await counter.add(SHOWCASE.everyday);
      await counter.pay();
      // The server stops after the payment is open and priced, so that saving is the step that
      // fails. It has to be open again before the second attempt.
      await pharmacy.close();
      await counter.save();
      await expect(failure).toBeVisible({ timeout: 15_000 });
      await pharmacy.reopen();
      await counter.save();
    },
  };
  for (const [moment, sell] of Object.entries(moments)) {
    await test.step(`The connection breaks ${moment}`, async () => {
      await sell();
      // Exactly one number per moment: a lost bill would leave no new message, and a bill saved
      // twice would use up an extra number and upset this comparison or a later one.
      expected += 1;
      expect(await counter.savedNumber()).toBe(expected);
      await expect(page.getByText('New bill')).toBeVisible();
    });
  }
});

test('a cashier with a keyboard pays without the mouse, and types the next medicine at once', async ({
  page,
  signIn,
}) => {
  const counter = counterOn(page);
  await signIn('cashier');
  await counter.open();
  await counter.add(SHOWCASE.everyday);
  // The search is still leaving when it is opened again.
  await counter.openSearch();
  await page.keyboard.type('ibu');
  // Typing follows without a click into the field, so a late focus would show here as missing
  // letters.
  await expect(counter.search).toHaveValue('ibu');
  await page.getByRole('button').filter({ hasText: SHOWCASE.twoBatches }).first().click();
  await expect(page.getByTestId('cart-1')).toBeVisible();

  await expect(counter.payButton).toBeEnabled();
  await expect(counter.payButton).toHaveAttribute('title', 'Ctrl+Enter');
  await page.keyboard.press('Control+Enter');
  // Pressed twice, it saves nothing unseen.
  await page.keyboard.press('Control+Enter');
  await expect(counter.payment.getByText('Fully paid')).toBeVisible();
  await counter.payment.getByText('Card', { exact: true }).click();
  await counter.payment.getByLabel(/^Reference/).fill('T42');
  // Enter is pressed in the reference field, so the form has to save from there without its
  // button.
  await page.keyboard.press('Enter');
  await counter.savedNumber();
});
