/*
 * Plays through moments when the server has done its work and the app doesn't know it, and when a
 * price moves under an open payment. loseAnswers() lets a request reach the server and cuts off
 * the reply until the test calls unroute() with the same path. The user then tries again, leaves
 * or starts anew. Invoice numbers, returned units or balances show at the end whether the work was
 * done exactly once, so the exact figures matter more than the messages.
 */
import type { Page } from '@playwright/test';

import { counterOn, twoCountersWith } from './counter';
import { expect, test } from './journey';
import { openDebtor } from './openDebtor';
import { serviceAs } from './serviceAs';
import { signInAgain } from './signIn';
import { SHOWCASE } from '../service/demo/showcase';

const SALES = '**/api/v1/sales/invoices';

/** The server does what it is asked to, but the app doesn't hear of it. */
async function loseAnswers(page: Page, path: string, isLost = (_request: string) => true): Promise<void> {
  await page.route(path, async (route) => {
    const request = route.request();
    // A request is described as method, address and body, with "null" for a missing body. Those
    // that isLost turns down go on to the server as usual.
    if (!isLost(`${request.method()} ${request.url()} ${request.postData()}`)) return route.continue();
    // Has to come before the abort. Without it the server would not get the request, and nothing
    // could be done twice.
    await route.fetch();
    return route.abort();
  });
}

test('the first answer to everything gets lost and every press is a double one: each sale is one invoice', async ({
  page,
  signIn,
}) => {
  // Gives the test three times the usual time, because the lost answers make it wait for one retry
  // after another.
  test.slow();
  const counter = counterOn(page);
  await signIn('owner');
  await counter.open();
  await counter.add(SHOWCASE.everyday);
  await counter.pay();
  await counter.save();
  // The base for the counting below. Each sale must raise the number by exactly 1, and an invoice
  // saved twice would raise it by 2.
  let expected = await counter.savedNumber();

  for (const product of [SHOWCASE.twoBatches, SHOWCASE.lastStrip, SHOWCASE.everyday]) {
    await test.step(product, async () => {
      // Remembers the requests of this round. The first time one comes, has() is false and add()
      // returns the set, which counts as true, so its answer is lost. The second time has() is
      // true and the answer gets through. A request with another body counts as new and loses its
      // first answer too.
      const asked = new Set<string>();
      await loseAnswers(
        page,
        '**/api/v1/**',
        (request) => !asked.has(request) && Boolean(asked.add(request)),
      );
      await counter.openSearch();
      await counter.search.fill(product);
      await page.getByRole('button').filter({ hasText: product }).first().dblclick();
      await expect(page.getByTestId('cart-0')).toContainText(product);
      // Two presses on the product may have put more than one into the cart. Setting the quantity
      // makes each sale one unit again.
      await page.getByTestId('cart-0-quantity').fill('1');
      await counter.payButton.dblclick();
      // The short timeouts within let an attempt fail soon, so that the whole can be tried again.
      await expect(async () => {
        // The second press may have fallen beside the payment, and closed it.
        if (await counter.payment.isHidden()) await counter.payButton.click({ timeout: 1000 });
        await expect(counter.payment.getByText('Fully paid')).toBeVisible({ timeout: 3000 });
      }).toPass();
      await counter.payment.getByRole('button', { name: 'Save invoice' }).dblclick();
      expected += 1;
      expect(await counter.savedNumber()).toBe(expected);
      await expect(page.getByText('New bill')).toBeVisible();
      // Takes away this round's route, so that the next product starts with its own empty set.
      await page.unroute('**/api/v1/**');
    });
  }
});

test('a sale that nobody has answered keeps its price and its note, and is saved once however often it is sent', async ({
  page,
  signIn,
}) => {
  test.slow();
  const counter = counterOn(page);
  await signIn('cashier');
  await counter.open();
  await counter.add(SHOWCASE.everyday);
  await counter.pay();
  await counter.save();
  let expected = await counter.savedNumber();

  // The sale itself takes the last tablets of the cheaper batch, and the last strip there is.
  for (const product of [SHOWCASE.twoBatches, SHOWCASE.lastStrip]) {
    await test.step(product, async () => {
      await counter.add(product);
      await counter.pay();
      // Kept to compare after every try. The server has already taken the stock by then, so a
      // price worked out anew could come from the dearer batch.
      const title = await counter.payment.getAttribute('aria-label');
      await loseAnswers(page, SALES);
      // Sends the same sale twice without an answer. The sending after unroute() is the third, and
      // the number may still rise by only 1.
      for (let times = 0; times < 2; times++) {
        await counter.save();
        await expect(counter.payment.getByText(/^Can't reach the server.* may already be saved/)).toBeVisible(
          {
            timeout: 15_000,
          },
        );
        await expect(counter.payment).toHaveAttribute('aria-label', title ?? '');
      }
      await counter.payment.getByRole('button', { name: 'Cancel' }).click();
      await expect(page.getByText(/^This bill may already be saved/)).toBeVisible();
      // For the last strip the stock is now zero because of this very sale, and the bill must not
      // take that for a shortage.
      await expect(page.getByText('Not enough stock')).toHaveCount(0);
      // A bill that may already be saved isn't cleared without asking, and Cancel must keep it for
      // the next try.
      await page.getByTestId('billing-clear').click();
      const question = page.getByRole('dialog', { name: 'Clear this bill?' });
      await question.getByRole('button', { name: 'Cancel' }).click();

      await page.unroute(SALES);
      await page.getByRole('button', { name: 'Save invoice' }).click();
      expected += 1;
      expect(await counter.savedNumber()).toBe(expected);
      await expect(page.getByText('New bill')).toBeVisible();
    });
  }
});

test('the price changes while a customer looks for money: the cashier reads it and keeps what is typed', async ({
  page,
  elsewhere,
}) => {
  const { here, there } = await twoCountersWith(SHOWCASE.twoBatches, page, elsewhere);
  await here.pay();
  await here.payment.getByLabel(/^Cash received/).fill('500');
  await there.pay();
  await there.save();
  // Waits until the other counter's sale is saved, since that sale is what changes the price here.
  await there.savedNumber();

  await expect(here.payment.getByText(/^The bill is now ₹.+ \(was ₹.+\)/)).toBeVisible();
  // Saving stays closed until the cashier has accepted the new amount. The 500 typed before must
  // survive that.
  await expect(here.payment.getByRole('button', { name: 'Save invoice' })).toBeDisabled();
  await here.payment.getByRole('button', { name: /^Take ₹/ }).click();
  await expect(here.payment.getByLabel(/^Cash received/)).toHaveValue('500');
  await here.save();
  await here.savedNumber();
});

test('money is given back once, also when the form was left without an answer and says another amount now', async ({
  page,
  signIn,
}) => {
  const counter = counterOn(page);
  const question = page.getByRole('dialog', { name: /^Give back ₹/ });
  const takeBack = async (units: string) => {
    await page.getByRole('button', { name: 'Return items' }).click();
    await page.getByTestId('return-units-1').fill(units);
    await page.getByRole('button', { name: 'Save credit note' }).click();
    await question.getByRole('button', { name: 'Save credit note' }).click();
  };
  // Going back from a return that has been filled in asks first, so leaving takes a second press.
  const leave = async () => {
    await page.goBack();
    await page.getByRole('button', { name: 'Leave' }).click();
  };
  await signIn('owner');
  await counter.open();
  await counter.add(SHOWCASE.everyday);
  await counter.pay();
  await counter.save();
  await page.getByRole('button', { name: 'Open invoice' }).click();

  await loseAnswers(page, '**/api/v1/sales/returns');
  await takeBack('5');
  await expect(question.getByText(/^Can't reach the server/)).toBeVisible({ timeout: 15_000 });
  await question.getByRole('button', { name: 'Cancel' }).click();
  await leave();
  await page.unroute('**/api/v1/sales/returns');
  // The first return of 5 units was booked without an answer. This one says 4, and must neither
  // replace it nor be added: 5 units stay returned, not 4 or 9, with one credit note.
  await takeBack('4');
  await expect(question).toHaveCount(0);
  await expect(page.getByText(/^This credit note may already be saved/)).toBeVisible();
  await leave();
  await expect(page.getByText('5 returned')).toBeVisible();
  await expect(page.getByTestId(/^credit-note-[0-9a-f]/)).toHaveCount(1);
});

test('the next customer wants the same while a sale has no answer: both are billed, each once', async ({
  page,
  signIn,
}) => {
  const counter = counterOn(page);
  await signIn('cashier');
  await counter.open();
  await counter.add(SHOWCASE.everyday);
  await counter.pay();
  await loseAnswers(page, SALES);
  await counter.save();
  await expect(counter.payment.getByText(/^Can't reach the server/)).toBeVisible({ timeout: 15_000 });
  await page.unroute(SALES);
  // Closes only the payment. The bill stays open without an answer while the next customer is
  // served.
  await counter.payment.getByRole('button', { name: 'Cancel' }).click();

  await page.getByRole('button', { name: /^Start a bill for another customer/ }).click();
  await counter.add(SHOWCASE.everyday);
  await counter.pay();
  await counter.save();
  const second = await counter.savedNumber();
  await page.getByRole('button', { name: /^Bill 1 / }).click();
  await page.getByRole('button', { name: 'Save invoice' }).click();
  // Bill 1 got its number when it was first sent, before the second sale. If the second is 12,
  // sending bill 1 again must show 11, while a new invoice would be 13.
  await expect(page.getByText(`${second - 1} saved`)).toBeVisible();
  await expect(page.getByText('New bill')).toBeVisible();
});

test('a payment whose answer got lost is recorded once, also after a new start of the app; another one is asked about, and counts', async ({
  page,
  pharmacy,
  signIn,
}) => {
  const owner = await serviceAs(pharmacy.url, 'owner');
  const balance = page.getByTestId('customer-balance');
  // Turns "₹1,250.00" into 1250. It is passed to expect.poll() below, which reads it again until
  // the balance has been refreshed.
  const owed = async () => Number((await balance.textContent())?.replace(/[₹,]/g, ''));
  const record = async () => {
    const payment = page.getByRole('dialog', { name: 'Payment received' });
    await page.getByRole('button', { name: 'Record payment received' }).click();
    await payment.getByLabel('Amount (₹)').fill('20');
    await payment.getByText('UPI', { exact: true }).click();
    await payment.getByRole('button', { name: 'Record' }).click();
  };
  await signIn('manager');
  await openDebtor(page);
  const before = await owed();
  await loseAnswers(page, '**/api/v1/customers/collections');
  await record();
  await expect(page.getByText(/^Can't reach the server/)).toBeVisible({ timeout: 15_000 });
  await page.unroute('**/api/v1/customers/collections');

  // Switching the manager off and on again ends the session but leaves the account usable. With
  // the reload and the new sign-in, the app has to recognise the payment after a fresh start.
  await owner.ask('/users/manager/deactivate', {});
  await owner.ask('/users/manager/activate', {});
  await expect(page.getByText('Your session has ended. Sign in again.')).toBeVisible();
  await page.reload();
  await signInAgain(page, 'manager');
  await openDebtor(page);
  // The same amount and method as the payment without an answer, so it is taken for a repeat and
  // the balance falls by 20 once.
  await record();
  await expect(page.getByText(/^This was saved at the first try/)).toBeVisible();
  await page.getByRole('dialog').getByRole('button', { name: 'Cancel' }).click();
  await expect.poll(owed).toBeCloseTo(before - 20, 2);
  // After that, equal payments count as new ones. With the first 20 included, the balance is 40
  // and then 60 below where it began.
  for (const paid of [40, 60]) {
    await record();
    await expect(page.getByText(/^Receipt .+ recorded$/)).toBeVisible();
    await expect.poll(owed).toBeCloseTo(before - paid, 2);
  }
});
