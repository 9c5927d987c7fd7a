/*
 * Takes a supplier's bill through purchasing in one long journey: two lines are typed, the draft
 * is saved and compared with the invoice, the receipt is posted, and the stock is searched for the
 * new batch. The steps build on each other, since the totals expected after saving come from the
 * lines typed before. Accessibility is checked at several stages along the way.
 */
import type { Page } from '@playwright/test';

import { expectAccessible } from './expectAccessible';
import { expect, test } from './journey';
import { openPurchasing } from './openPurchasing';

async function chooseProduct(page: Page, name: string) {
  await page.getByRole('textbox', { name: 'Name or barcode' }).fill(name);
  // The name filters the buttons too, so another button on the same screen is not pressed by
  // mistake.
  await page.getByRole('button').filter({ hasText: name }).first().click();
}

test('a bill is typed, checked and posted; then its goods are in stock', async ({ page, signIn }) => {
  await signIn('owner');
  await openPurchasing(page);
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Receive goods' }).click();

  await page.getByTestId('receipt-supplier').click();
  await page.getByText('Matoshree Distributors', { exact: true }).last().click();
  await page.getByTestId('receipt-invoice-number').fill('MD/9001');
  await page.getByTestId('receipt-invoice-total').fill('651');

  await page.getByTestId('rline-0-product').click();
  await chooseProduct(page, 'Paracetamol 650 mg Tablets');
  const type = async (line: number, fields: Record<string, string>) => {
    for (const [name, text] of Object.entries(fields)) {
      await page.getByTestId(`rline-${line}-${name}`).fill(text);
    }
  };
  await type(0, { batch: 'PC9001', expiry: '1228', quantity: '10', free: '2', mrp: '21', rate: '14.50' });
  await type(0, { discount: '5' });
  // 10 × 14.50 is 145, and the discount of 5 rupees leaves 140; the 2 free ones cost nothing. Read
  // as 5 percent, the discount would give 137.75.
  await expect(page.getByText('≈ ₹140.00').first()).toBeVisible();
  // 1228 was typed without a slash; the field itself makes month and full year of it.
  await expect(page.getByTestId('rline-0-expiry')).toHaveValue('12/2028');

  await page.getByTestId('receipt-add-line').click();
  await chooseProduct(page, 'Crepe Bandage 10 cm');
  await type(1, { batch: 'CB9001', expiry: '12/2029', quantity: '5', mrp: '152', rate: '96' });
  // 5 × 96 is 480, and the 140 of the first line makes 620.
  await expect(page.getByText('2 items · ≈ ₹620.00 before GST')).toBeVisible();
  await expectAccessible(page);

  await page.getByTestId('receipt-save').click();
  await expect(page.getByText('Draft saved')).toBeVisible();
  // 620 and 31 GST make the 651 that was typed as the invoice total.
  await expect(page.getByTestId('receipt-total')).toHaveText('₹651.00');
  await expect(page.getByText('Matches invoice')).toBeVisible();
  await expect(page.getByText('₹31.00 GST on ₹620.00')).toBeVisible();
  await expectAccessible(page);

  await page.getByTestId('receipt-post').click();
  await expect(page.getByText(/^₹651\.00 for 2 lines\. The stock comes in now/)).toBeVisible();
  await page.getByTestId('receipt-post-confirm').click();
  await expect(page.getByText('Receipt posted')).toBeVisible();
  await expect(page.getByTestId('receipt-post')).toHaveCount(0);
  await page.goBack();
  await page.goBack();

  await page.getByRole('tab', { name: 'Stock' }).click();
  await page.getByRole('button', { name: 'Search product or scan barcode' }).click();
  await chooseProduct(page, 'Paracetamol 650 mg Tablets');
  await expect(page.getByText('PC9001').first()).toBeVisible();
});
