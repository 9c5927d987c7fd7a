/*
 * Follows money through the reports in a browser: the cash book, expenses with profit, and the
 * monthly GST table. countCash and addExpense wait for their dialogs to answer before going on.
 * Expected amounts are worked out from figures read off the screen, so the profit test doesn't
 * depend on what the pharmacy earned before.
 */
import type { Page } from '@playwright/test';

import { counterOn } from './counter';
import { expectAccessible } from './expectAccessible';
import { letServerSayLittle } from './fewWords';
import { expect, test } from './journey';
import { SHOWCASE } from '../service/demo/showcase';

/**
 * Keeps digits, dots and plain hyphens: ₹1,234.50 becomes 1234.5. Null, or text without any of
 * them, becomes 0.
 */
const rupees = (text: string | null) => Number((text ?? '').replace(/[^\d.-]/g, ''));

async function openReports(page: Page, tab: 'gst' | 'sales'): Promise<void> {
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByText('Reports', { exact: true }).first().click();
  await page.getByTestId(`reports-tab-${tab}`).click();
}

async function countCash(page: Page, amount: string, found: string | RegExp): Promise<void> {
  await page.getByRole('button', { name: 'Count cash' }).click();
  await page.getByLabel('Cash in the drawer').fill(amount);
  await page.getByRole('button', { name: 'Save count' }).click();
  await expect(page.getByText(found)).toBeVisible();
  await page.getByRole('button', { name: 'Done' }).click();
}

async function addExpense(page: Page, amount: string): Promise<void> {
  await page.getByRole('button', { name: 'Add expense' }).click();
  const dialog = page.getByRole('dialog', { name: 'Add expense' });
  await dialog.getByLabel('Amount').fill(amount);
  await dialog.getByRole('button', { name: 'Save expense' }).click();
  // Once the dialog has gone, the next click can't land behind it.
  await expect(dialog).toBeHidden();
}

test.beforeEach(({ page }) => letServerSayLittle(page));

test('the cash book knows what is missing in the drawer', async ({ page, signIn }) => {
  await signIn('manager');
  await openReports(page, 'sales');
  await page.getByRole('button', { name: 'Cash book' }).click();
  await expect(page.getByText(/^Opening cash: not counted yet/)).toBeVisible();
  await countCash(page, '5000', /^Opening cash set to ₹5,000\.00/);

  await page.goBack();
  const counter = counterOn(page);
  await counter.open();
  await counter.add(SHOWCASE.everyday);
  // Read before paying, and from after the first ₹, so digits earlier in the label can't get into
  // the price.
  const price = rupees((await counter.payButton.textContent())?.split('₹')[1] ?? '');
  await counter.pay();
  await counter.save();
  await counter.savedNumber();

  await openReports(page, 'sales');
  await page.getByRole('button', { name: 'Cash book' }).click();
  await addExpense(page, '250');
  // At a price of ₹21 the drawer should hold 5000 + 21 − 250 = 4771; counting 4679 leaves it ₹92
  // short.
  const counted = 5000 + price - 250 - 92;
  await countCash(page, String(counted), /^The drawer is ₹92\.00 short/);
  const today = page.getByTestId(/^cash-day-/);
  await expect(today).toContainText('Counted, ₹92.00 short');
  await expect(today).toContainText(`₹${counted.toLocaleString('en-IN')}`);
});

test('an expense that was typed twice is struck out, and profit rises again', async ({ page, signIn }) => {
  await signIn('manager');
  await openReports(page, 'sales');
  await addExpense(page, '250');
  await page.getByRole('button', { name: 'Profit' }).click();
  const netProfit = page.getByTestId('accounts-net-profit');
  // The ₹250 is already taken off here, so striking it out has to bring back before + 250.
  const before = rupees(await netProfit.textContent());
  await page.getByRole('button', { name: 'Expenses' }).click();
  const expense = page
    .getByTestId('accounts')
    .getByTestId(/^expense-/)
    .filter({ hasText: '₹250.00' });
  await expense.getByRole('button', { name: 'Cancel' }).click();
  const question = page.getByRole('dialog', { name: 'Cancel this ₹250.00 expense?' });
  await question.getByLabel('Reason').fill('Typed twice');
  // In this dialog Cancel confirms the striking out.
  await question.getByRole('button', { name: 'Cancel' }).click();
  await expect(expense).toContainText('cancelled: Typed twice');
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Profit' }).click();
  await expect(netProfit).toBeVisible();
  expect(rupees(await netProfit.textContent())).toBeCloseTo(before + 250, 2);
});

test("the owner checks the month's GST and hands a table on; no month stands under another's name", async ({
  page,
  pharmacy,
  signIn,
}) => {
  await signIn('owner');
  await openReports(page, 'gst');
  await expect(page.getByText(/^GSTR-1\s· 27/)).toBeVisible();
  await expectAccessible(page);

  // all() doesn't wait, so the table must be on screen before it. The first month is skipped and
  // the next two are used: one to load, one to fail.
  const [, lastMonth, earlier] = await page.getByTestId(/^reports-month-/).all();
  const name = await lastMonth?.textContent();
  await lastMonth?.click();
  await expect(page.getByText(`${name} · outward supplies`)).toBeVisible();
  await page.getByRole('button', { name: 'Share table as CSV' }).click();
  const file = page.getByRole('textbox', { name: /^GSTR-1 b2b \d{4}-\d{2}$/ });
  // A heading row alone won't do: a second row has to begin with a GSTIN, two digits and 13 more
  // characters, 15 in all.
  await expect(file).toHaveValue(/^GSTIN\/UIN of Recipient,.*\r?\n\d{2}[A-Z0-9]{13},/);
  await page.getByRole('button', { name: 'Close' }).click();

  // Set after last month has loaded and before the earlier one is asked for. Nine failures leave
  // room for the app to try again and still fail.
  await page.request.post(`${pharmacy.url}/dev/faults`, {
    data: { match: 'gst/gstr1', status: 500, times: 9 },
  });
  await earlier?.click();
  await expect(page.getByText("Couldn't load this")).toBeVisible();
  await expect(page.getByText(/^GSTR-1\s· /)).toHaveCount(0);
  // Sales don't go through gst/gstr1, so they load while the fault is still set.
  await page.getByTestId('reports-tab-sales').click();
  await expect(page.getByTestId('sales-net')).toContainText('₹');
});
