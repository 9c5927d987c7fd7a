/*
 * Takes a newly signed-up owner from the readiness checklist to a saved invoice in one long test.
 * Each step opens a check, mends what it asks for and returns to the checklist, and the later
 * steps live on what the earlier ones saved: stock needs a location and a product, and the sale
 * needs the stock. The steps therefore can't be reordered or run apart.
 */
import type { Page } from '@playwright/test';

import { counterOn } from './counter';
import { importOldList } from './importOldList';
import { expect, test } from './journey';
import { signUp } from './signUp';
import { gstinOf } from '../src/format/gstin';

/**
 * Must be spelled as in the imported list, because the product picker and the counter both look
 * for this text.
 */
const MEDICINE = 'PARAZOL 500 TAB';

async function fix(page: Page, check: string) {
  // The click gives up after ten seconds, so a check that is missing from the list fails here by
  // its own name.
  await page.getByTestId(`check-${check}`).click({ timeout: 10_000 });
}

test('a lone owner sells on her first day, from her own list', async ({ page, pharmacy }) => {
  await signUp(page, pharmacy.mails);
  const openChecklist = () => page.getByRole('button', { name: 'Open checklist' }).click();
  await openChecklist();

  await fix(page, 'gst_registration');
  await page.getByTestId('branch-MAIN').click();
  await page.getByTestId('branch-address-line1').fill('12 MG Road');
  await page.getByTestId('branch-address-city').fill('Pune');
  // The PIN is 411001 in Devanagari digits, so saving the branch also depends on the form
  // accepting these.
  await page.getByTestId('branch-address-pin').fill('४११००१');
  await page.getByTestId('branch-add-registration').click();
  await page.getByTestId('gst-gstin').fill(gstinOf('27', 'ABCDE1234F'));
  await page.getByTestId('gst-legal-name').fill('Contractor Medicals');
  await page.getByTestId('gst-effective-from').pressSequentially('15/12/2026');
  await expect(page.getByText('Means 15 Dec 2026')).toBeVisible();
  await page.getByTestId('gst-confirm').click();
  await expect(page.getByTestId('branch-registration')).toContainText('Contractor Medicals');
  await page.getByTestId('branch-save').click();
  // A registration alone doesn't make the branch ready. The count stays at 0 until numbering and a
  // location are there too.
  await expect(page.getByText('1 branch · 0 ready')).toBeVisible();
  await page.goBack();

  await fix(page, 'numbering.SalesInvoice');
  await page.getByText('Number all missing documents').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Add', exact: true }).click();
  await expect(page.getByText('Numbered 9 of 9')).toBeVisible();
  await page.goBack();

  await fix(page, 'locations');
  await page.getByTestId('location-add').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Shop floor')).toBeVisible();
  await page.goBack();
  await expect(page.getByTestId('readiness-summary')).toContainText('Main shop can receive stock and bill.');

  await fix(page, 'catalog');
  await page.getByRole('button', { name: 'Import supplier list' }).click();
  await importOldList(page);
  await page.goBack();
  // The catalogue check leads away to the products, so the checklist has to be opened again from
  // Home.
  await page.getByRole('tab', { name: 'Home' }).click();
  await openChecklist();

  await fix(page, 'opening_stock');
  await page.getByTestId('line-0-product').click();
  await page.getByTestId('product-picker-search').fill(MEDICINE);
  await page.getByRole('button').filter({ hasText: MEDICINE }).first().click();
  await expect(page.getByTestId('line-0-batch-number')).toBeFocused();
  // The keys go to whichever field has the focus, so Enter must move on after each value for 120
  // to end up in the quantity. That is counted in single tablets: 120 / 10 = 12 strips.
  for (const text of ['PZ 1', '1228', '19']) {
    await page.keyboard.type(text);
    await page.keyboard.press('Enter');
  }
  await page.keyboard.type('120');
  await expect(page.getByText('= 12 × Strip of 10')).toBeVisible();
  await page.getByTestId('adjustment-submit').click();
  // The space in "PZ 1" is refused only on submitting, and the focus goes back to that field.
  // "PZ1" then passes with the rest unchanged.
  await expect(page.getByText(/^Batch number: 1–30 letters/).last()).toBeVisible();
  await expect(page.getByTestId('line-0-batch-number')).toBeFocused();
  await page.getByTestId('line-0-batch-number').fill('PZ1');
  await page.getByTestId('adjustment-submit').click();
  await expect(page.getByText('Stock updated')).toBeVisible();
  await page.goBack();
  await page.goBack();

  const counter = counterOn(page);
  await counter.open();
  await counter.add(MEDICINE);
  await counter.pay();
  await counter.save();
  await expect(page.getByText('Invoice SIMAIN262700001 saved')).toBeVisible({ timeout: 15_000 });

  await page.getByRole('tab', { name: 'Home' }).click();
  await page.getByRole('button', { name: 'Low stock', exact: true }).click();
  await expect(page.getByText('No reorder levels set yet')).toBeVisible();
});
