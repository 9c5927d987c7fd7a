/*
 * Follows figures from the counter into the reports, and checks what a manager can hand on. The
 * first test sells one registered drug and looks for that sale in the day's total, the doctor's
 * sales and the printed register. The second opens last month and reads the sales register as
 * text.
 */
import { catchPrints } from './catchPrints';
import { counterOn } from './counter';
import { expectAccessible } from './expectAccessible';
import { expect, test } from './journey';
import { SHOWCASE } from '../service/demo/showcase';

test("what was sold at the counter stands in the day's figures, the drug register and the doctor's sales", async ({
  page,
  signIn,
}) => {
  await catchPrints(page);
  const counter = counterOn(page);
  await signIn('manager');
  const home = page.getByTestId('home-net-sales');
  // Earlier sales may already be in the total, so it is compared with itself and not with a fixed
  // amount.
  const before = (await home.textContent()) ?? '';
  await counter.open();
  await counter.add(SHOWCASE.registered);
  await page.getByLabel('Doctor', { exact: true }).fill('Dr. Ira Lele');
  await page.getByLabel("Doctor's registration number").fill('MMC-70011');
  await page.getByLabel('Patient').fill('Baban Wagle');
  // The pattern knows no comma, so it fits prices below a thousand, such as ₹84.50.
  const price = /₹[\d.]+/.exec((await counter.payButton.textContent()) ?? '')?.[0] ?? '';
  await counter.pay();
  await counter.save();
  await counter.savedNumber();

  await page.getByRole('tab', { name: 'Home' }).click();
  // This waits for the new total. The line after it reads the text just once and could otherwise
  // still get the old one.
  await expect(home).not.toHaveText(before);
  const netSales = (await home.textContent()) ?? '';
  await page.getByRole('button', { name: 'See report' }).click();
  const trend = page.getByTestId('sales-trend');
  await trend.getByRole('button', { name: 'Show values' }).click();
  await expect(trend.getByLabel(/\(so far\), ₹/)).toHaveAccessibleName(new RegExp(netSales));
  await expectAccessible(page);

  await page.getByRole('button', { name: 'Show doctors' }).click();
  const doctors = page.getByTestId('doctor-sales');
  await expect(doctors.getByText('MMC-70011 · Bills: 1 · Patients: 1')).toBeVisible();
  await expect(doctors.getByText(price)).toBeVisible();

  await page.getByRole('button', { name: 'Print register (A4)' }).click();
  const paper = page.frameLocator('[data-testid=printed]').locator('tr', { hasText: 'Baban Wagle' });
  await expect(paper).toContainText(SHOWCASE.registered);
  // Doctor and number may stand on separate lines of the cell, with or without space between them.
  await expect(paper).toContainText(/Dr\. Ira Lele\s*MMC-70011/);
});

test("the manager sends last month's bills to the accountant", async ({ page, signIn }) => {
  await signIn('manager');
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByText('Reports', { exact: true }).first().click();
  await expect(page.getByText('Registers · Kothrud')).toBeVisible();
  await expect(page.getByTestId('reports-tab-gst')).toHaveCount(0);
  // The second entry is taken as last month, with the current one before it.
  const lastMonth = page.getByTestId(/^reports-month-/).nth(1);
  const month = await lastMonth.textContent();
  await lastMonth.click();
  await expect(page.getByText(`${month} · every bill with its GST`)).toBeVisible();
  await expectAccessible(page);

  await page.getByRole('button', { name: /^Sales register/ }).click();
  const file = page.getByRole('textbox', { name: /^Sales register \d{4}-\d{2}$/ });
  // The dot doesn't cross a line end, so the row right below the headings must be an invoice.
  await expect(file).toHaveValue(/^Date,Document,Number,.*\r?\n.*,Invoice,SIKTD/);
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(file).toHaveCount(0);
});
