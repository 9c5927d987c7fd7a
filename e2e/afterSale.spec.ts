/*
 * Plays out what happens to a bill once it is saved: returns, cancelling, a prescription photo and
 * home delivery. A bill is either sold through counterOn or picked from the paid ones in the list,
 * and the steps after that start from its invoice. Two tests also make the service lose its
 * answer, to see that the same thing isn't recorded twice. Counts and amounts read beforehand are
 * what later ones are held against.
 */
import type { Page } from '@playwright/test';

import { counterOn } from './counter';
import { expectAccessible } from './expectAccessible';
import { expect, test } from './journey';
import { SHOWCASE } from '../service/demo/showcase';

/**
 * Without a viewport size this is NaN < 600, which is false, so the page counts as a tablet.
 */
const isPhone = (page: Page) => Number(page.viewportSize()?.width) < 600;

test('a strip comes back in halves, and gives exactly what was paid for it', async ({ page, signIn }) => {
  const counter = counterOn(page);
  const units = page.getByTestId('return-units-1');
  const save = page.getByRole('button', { name: 'Save credit note' });
  await signIn('owner');
  await counter.open();
  await counter.add(SHOWCASE.everyday);
  await counter.pay();
  await counter.save();
  await page.getByRole('button', { name: 'Open invoice' }).click();
  await expect(page.getByText('Bill saved')).toBeVisible();
  await expectAccessible(page);

  await page.getByRole('button', { name: 'Return items' }).click();
  // One strip of 10 was sold, so 11 is one too many.
  await units.fill('11');
  await expect(page.getByText('Enter up to 10.')).toBeVisible();
  await units.fill('5');
  await expect(page.getByText('= 0.5 × Strip of 10')).toBeVisible();
  // The strip cost ₹21: half is ₹10.50, and the refund is rounded to the whole rupee, ₹11.
  await expect(page.getByTestId('return-refund')).toHaveText('₹11.00');
  await expect(page.getByText('₹10.50')).toBeVisible();
  await expectAccessible(page);
  await save.click();
  const question = page.getByRole('dialog', { name: 'Give back ₹11.00?' });
  await expect(question).toContainText(
    '5 units from 1 line come back; 5 go back on the shelf. Refund by Cash.',
  );
  await question.getByRole('button', { name: 'Save credit note' }).click();
  await expect(page.getByText('Given back ₹11.00')).toBeVisible();
  await expectAccessible(page);

  await page.goBack();
  await expect(page.getByText('5 returned')).toBeVisible();
  await page.getByRole('button', { name: 'Return items' }).click();
  await page.getByRole('button', { name: 'All 5' }).click();
  // What is left of the price, 21 − 11 = 10. Rounding this half by itself would give 11 again, and
  // ₹22 for a strip of ₹21.
  await expect(page.getByTestId('return-refund')).toHaveText('₹10.00');
  await save.click();
  await page.getByRole('dialog').getByRole('button', { name: 'Save credit note' }).click();
  await expect(page.getByText('Given back ₹10.00')).toBeVisible();
  await page.goBack();
  await expect(page.getByText('10 returned')).toBeVisible();
  // Both returns keep their own credit note, and with the 10 units back nothing is left to return.
  await expect(page.getByTestId(/^credit-note-[0-9a-f]/)).toHaveCount(2);
  await expect(page.getByRole('button', { name: 'Return items' })).toHaveCount(0);
});

test('the owner sees a bill at once, and takes back what the cashier may not', async ({
  page,
  elsewhere,
  signIn,
}) => {
  const takings = page.getByTestId('day-takings');
  await signIn('owner');
  await counterOn(page).open();
  await page.getByTestId('billing-invoices').click();
  // Read before the cashier sells, as the figure that cancelling has to bring back.
  const before = (await takings.textContent()) ?? '';
  await expectAccessible(page);

  const counter = counterOn(elsewhere);
  await signIn('cashier', elsewhere);
  await counter.open();
  await counter.add(SHOWCASE.everyday);
  await elsewhere.getByTestId('cart-0-quantity').fill('3');
  await counter.pay();
  await counter.save();
  const number = await counter.savedNumber();
  await elsewhere.getByRole('button', { name: 'Open invoice' }).click();
  await expect(elsewhere.getByText('Bill saved')).toBeVisible();
  // The wait for "Bill saved" has to come first: on a page still loading, the count would be 0 for
  // anyone.
  await expect(elsewhere.getByTestId('invoice-cancel')).toHaveCount(0);

  // The owner's page isn't reloaded: the cashier's sale has to reach it by itself.
  await expect(takings).not.toHaveText(before);
  // An id of 36 characters keeps out test ids such as invoice-cancel, and the number picks the
  // cashier's bill from the rest.
  await page
    .getByTestId(/^invoice-[0-9a-f-]{36}$/)
    .filter({ hasText: String(number) })
    .click();
  await page.getByTestId('invoice-cancel').click();
  const question = page.getByRole('dialog', { name: /^Cancel SI/ });
  await expect(question.getByRole('button', { name: 'Cancel invoice' })).toBeDisabled();
  await question.getByLabel('Reason').fill('Wrong medicine');
  await question.getByRole('button', { name: 'Cancel invoice' }).click();
  await expect(page.getByText('Cancelled: Wrong medicine')).toBeVisible();

  // On a tablet the list is there already; its figures come back when another day was chosen.
  if (isPhone(page)) {
    await page.goBack();
  } else {
    await page.getByTestId('invoices-day-yesterday').click();
    await page.getByTestId('invoices-day-today').click();
  }
  await expect(takings).toHaveText(before);
});

test('a bill goes to the door with its prescription kept, once, though no answer comes', async ({
  page,
  signIn,
}) => {
  const counter = counterOn(page);
  await signIn('owner');
  await counter.open();
  await page.getByTestId('billing-invoices').click();
  await page
    .getByTestId(/^invoice-i-/)
    .filter({ hasText: 'Paid' })
    .first()
    .click();

  const pages = page.getByRole('button', { name: /^Page \d$/ });
  await expect(page.getByRole('button', { name: 'Add prescription photo' })).toBeVisible();
  // count() doesn't wait, so it follows the check that the invoice's buttons are there.
  const kept = await pages.count();
  await page.getByRole('button', { name: 'Add prescription photo' }).click();
  const consent = page.getByTestId('prescription-consent');
  await expect(consent.getByRole('button', { name: 'Take photo' })).toBeDisabled();
  await consent.getByRole('switch').click();
  await consent.getByRole('button', { name: 'Take photo' }).click();
  // The answer to the upload gets lost. If another try stored the photo again, the count below
  // would be kept + 2.
  await page.request.post('/dev/faults', { data: { match: 'POST /api/v1/sales/', drop: 'answer' } });
  await page.getByRole('button', { name: 'Take photo', exact: true }).click();
  // The longer wait gives the app time to try again.
  await expect(consent).toHaveCount(0, { timeout: 15_000 });
  await expect(page.getByText(`${kept + 1} of 5 pages kept with this bill`)).toBeVisible();
  await pages.last().click();
  await expect(page.getByRole('img', { name: `Page ${kept + 1}` }).first()).toBeVisible();
  await page.getByRole('button', { name: 'Done' }).click();

  await page.getByRole('button', { name: 'Home delivery' }).click();
  const delivery = page.getByRole('dialog', { name: /^Deliver SI/ });
  await delivery.getByLabel('Address').fill('4 Paud Road');
  await delivery.getByLabel('Cash to collect at the door').fill('1,000');
  await delivery.getByRole('button', { name: 'Send for delivery' }).click();
  await expect(delivery.getByText("Cash to collect at the door isn't valid.")).toBeVisible();
  // The dialog stays open with its address after the refusal, so the amount alone is typed again.
  await delivery.getByLabel('Cash to collect at the door').fill('21');
  await delivery.getByRole('button', { name: 'Send for delivery' }).click();
  await page.getByRole('button', { name: 'Deliveries' }).click();
  await page.request.delete('/dev/faults');

  const card = page.getByTestId(/^delivery-[0-9a-f-]{36}$/).filter({ hasText: '4 Paud Road' });
  await expect(card).toContainText('₹21.00');
  await expectAccessible(page);
  await card.getByRole('button', { name: 'Out for delivery' }).click();
  await card.getByRole('button', { name: 'Delivered' }).click();
  // A delivered order leaves the list shown first, and is found again under "All recent".
  await expect(card).toHaveCount(0);
  await page.getByRole('button', { name: 'All recent' }).click();
  await expect(card).toContainText('Delivered');
  await expect(card.getByRole('button', { name: 'Cancel delivery' })).toHaveCount(0);
});

test('however the answer gets lost, money is given back once', async ({ page, pharmacy, signIn }) => {
  await signIn('owner');
  await counterOn(page).open();
  await page.getByTestId('billing-invoices').click();
  await page
    .getByTestId(/^invoice-i-/)
    .filter({ hasText: 'Paid' })
    .first()
    .click();
  await page.getByRole('button', { name: 'Return items' }).click();
  await page
    .getByTestId(/^return-all-/)
    .first()
    .click();
  const save = page.getByTestId('return-save');
  // A locator looks for its button when it is used, so it can be made before the dialog opens and
  // serves both tries.
  const confirm = page.getByRole('dialog').getByRole('button', { name: 'Save credit note' });
  await save.click();
  const faults = `${pharmacy.url}/dev/faults`;
  // The return is recorded but its answer is lost, so the app can't tell whether the money was
  // given back.
  await page.request.post(faults, { data: { match: 'POST /api/v1/sales/returns', drop: 'answer' } });
  await confirm.click();
  await expect(page.getByText(/^Can't reach the server/)).toBeVisible({ timeout: 15_000 });
  await page.request.delete(faults);
  await page.getByRole('dialog').getByRole('button', { name: 'Cancel' }).click();

  // A changed note makes this a different request from the first. It must not become a second
  // credit note, but be met with word of the one already there.
  await page.getByLabel('Notes (optional)').fill('Doctor stopped it');
  await save.click();
  await confirm.click();
  await expect(page.getByText(/^This credit note may already be saved/)).toBeVisible();
  await expect(page.getByRole('button', { name: 'Already returned (1)' })).toBeVisible();
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await page.getByRole('button', { name: 'Leave' }).click();
  // The form was left without saving, so the one note comes from the try whose answer got lost.
  await expect(page.getByTestId(/^credit-note-[0-9a-f]/)).toHaveCount(1);
});
