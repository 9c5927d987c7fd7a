/*
 * Follows purchase orders from draft to closing. The owner orders 30 strips, receives 20 against
 * the order and gives up the remaining 10, and the order's own figures must agree at each step.
 * The second test fills an order from low stock as the stock keeper, and shows that its lines
 * follow the chosen supplier and that this role can't send it.
 */
import type { Page } from '@playwright/test';

import { expectAccessible } from './expectAccessible';
import { expect, test } from './journey';
import { openPurchasing } from './openPurchasing';

/**
 * The supplier's name may already stand elsewhere on the screen, so the last exact match is
 * pressed, once the field has opened its list.
 */
async function chooseSupplier(page: Page, field: string, name: string) {
  await page.getByTestId(field).click();
  await page.getByText(name, { exact: true }).last().click();
}

test('an order is sent, half of it comes, and the rest is no longer expected', async ({ page, signIn }) => {
  await signIn('owner');
  await openPurchasing(page);
  await page.getByTestId('purchasing-new-order').click();
  await chooseSupplier(page, 'order-supplier', 'Matoshree Distributors');
  await page.getByTestId('order-add-product').click();
  await page.getByRole('textbox', { name: 'Name or barcode' }).fill('Paracetamol 650 mg Tablets');
  await page.getByRole('button').filter({ hasText: 'Paracetamol 650 mg Tablets' }).first().click();
  await page.getByTestId('oline-0-quantity').fill('30');
  await page.getByTestId('oline-0-rate').fill('14.50');
  // 30 strips at 14.50 make 435.00, before any tax.
  await expect(page.getByText('1 product · ≈ ₹435.00')).toBeVisible();
  await expectAccessible(page);
  await page.getByTestId('order-save').click();

  await expect(page.getByText('Draft order')).toBeVisible();
  await page.getByTestId('order-send').click();
  await expect(page.getByText('Order sent')).toBeVisible();
  await page.getByTestId('order-receive').click();
  await expect(page.getByText(/^Against order PO/)).toBeVisible();
  // The receipt starts from what was ordered; the 30 is overwritten below with the 20 that came.
  await expect(page.getByTestId('rline-0-quantity')).toHaveValue('30');
  await page.getByTestId('receipt-invoice-number').fill('MD/9101');
  // The supplier's total for what came: 20 × 14.50 is 290.00, and 5% on top makes 304.50.
  await page.getByTestId('receipt-invoice-total').fill('304.50');
  // The keys are the ends of the field test ids, and the expiry is typed as bare digits.
  const bill = { batch: 'PC9101', expiry: '1228', quantity: '20', mrp: '21', rate: '14.50' };
  for (const [name, text] of Object.entries(bill)) await page.getByTestId(`rline-0-${name}`).fill(text);
  await page.getByTestId('receipt-save').click();
  // Saving only keeps the receipt; posting it, with a confirmation, is what counts the goods
  // against the order.
  await page.getByTestId('receipt-post').click();
  await page.getByTestId('receipt-post-confirm').click();
  await expect(page.getByText('Receipt posted')).toBeVisible();

  await page.getByTestId('receipt-order').click();
  await expect(page.getByText('Received 20 of 30 strips · 10 to come')).toBeVisible();
  // 20 of 30 is 66.7%, shown rounded.
  await expect(page.getByText('Received 67%')).toBeVisible();
  await expectAccessible(page);
  await page.getByTestId('order-close').click();
  await page.getByTestId('order-end-confirm').click();
  await expect(page.getByText("Closed: what hadn't arrived is no longer expected.")).toBeVisible();
  // Exact, because the line from before the closing, which ends in "10 to come", contains this
  // text too and would otherwise match.
  await expect(page.getByText('Received 20 of 30 strips', { exact: true })).toBeVisible();
});

test('an order from low stock asks each supplier only for what comes from there', async ({
  page,
  signIn,
}) => {
  await signIn('stock');
  await page.getByTestId('tab-Stock').click();
  await page.getByTestId('stock-low').click();
  await page.getByTestId('low-stock-order').click();
  // The supplier is changed on an order that already has one, so the lines must be chosen anew for
  // the second.
  await chooseSupplier(page, 'order-supplier', 'Sahyog Pharma Agencies');
  await chooseSupplier(page, 'order-supplier', 'Matoshree Distributors');
  // The number depends on the stock, so one product and several are both accepted.
  await expect(page.getByText(/^Added \d+ low-stock products?$/)).toBeVisible();
  const loratadine = page.getByRole('heading', { name: 'Loratadine 10 mg Tablets' });
  await expect(loratadine).toBeVisible();
  await expect(page.getByText('In stock 0 · min 20').first()).toBeVisible();
  await expectAccessible(page);

  await chooseSupplier(page, 'order-supplier', 'Sahyog Pharma Agencies');
  // Going back to the first supplier takes the medicine off again, as it doesn't come from there.
  await expect(loratadine).toHaveCount(0);
  await page.getByTestId('order-save').click();
  await expect(page.getByText('Draft order')).toBeVisible();
  // The edit button shows that the order's actions are drawn, so the missing send button is down
  // to the role and not to a slow screen.
  await expect(page.getByTestId('order-edit')).toBeVisible();
  await expect(page.getByTestId('order-send')).toHaveCount(0);
});
