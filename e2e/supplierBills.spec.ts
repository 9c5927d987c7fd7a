import type { Page } from '@playwright/test';
import { join } from 'node:path';

import { expectAccessible } from './expectAccessible';
import { expect, test } from './journey';
import { pickFile } from './pickFile';
import { stockOn } from './stock';

/** Any photo will do: the service reads what was put into its readings. */
const PHOTO = join(__dirname, '..', 'service', 'demo', 'prescription.jpg');

const ITEMS = 'Item Name | Packing | HSN/SAC | Batch No. | Exp | Qty | M.R.P. | PTR | Disc | GST';

async function openPurchasing(page: Page) {
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByRole('button', { name: /^Purchasing/ }).click();
  await expect(page.getByTestId('purchasing-screen')).toBeVisible();
}

async function photographBill(page: Page, ...lines: string[]) {
  await page.request.post('/dev/readings', { data: { kind: 'bill', text: lines.join('\n') } });
  await page.getByRole('button', { name: 'Fill from photo of the bill' }).click();
  await pickFile(page, 'Gallery', PHOTO);
  await expect(page.getByTestId('bill-summary')).toBeVisible();
}

test('a photographed bill brings its supplier, a new medicine and its batches', async ({ page, signIn }) => {
  await signIn('owner');
  await openPurchasing(page);
  await page.getByRole('button', { name: 'Receive goods' }).click();
  await photographBill(
    page,
    'Sahyog Pharma Distributors',
    'GSTIN: 27AAKFS9034C1Z4  Invoice No: SP/7  Date: 31/12/2026',
    ITEMS,
    "Paracetamol 650 mg Tablets | 10's | 30049099 | PC9001 | 12/28 | 10 | 21 | 14.50 | | 5",
    'Total: 152.25',
  );
  await page.getByTestId('bill-summary-close').click();
  await expect(
    page.getByText('The bill is from Sahyog Pharma Distributors, not in your suppliers yet.'),
  ).toBeVisible();
  await page.goBack();
  await page.getByRole('button', { name: 'Discard' }).click();

  await page.getByRole('button', { name: 'Receive goods' }).click();
  await photographBill(
    page,
    'Vaidehi Pharma',
    '12 Market Yard, Gultekdi, Pune 411037',
    'GSTIN: 27AAKFV7719L1ZE  Invoice No: VP/118  Date: 31/12/2026',
    ITEMS,
    "Oshvira Plus 250 Cap | 10's | 30049099 | NX101 | 11/27 | 5 | 60 | 42 | 5 | 5",
    "Oshvira Plus 250 Cap | 10's | 30049099 | NX102 | 02/28 | 3 | 60 | 42 | 5 | 5",
    'Total: 335.16',
  );
  await expect(page.getByText('1 medicine is not in your products yet: add it, then save')).toBeVisible();
  await expectAccessible(page);
  await page.getByTestId('bill-summary-add-supplier').click();
  await expect(
    page.getByText('Vaidehi Pharma added to your suppliers from the bill and chosen.'),
  ).toBeVisible();

  await page.getByTestId('rline-1-add-medicine').click();
  await expect(page.getByText('Add 1 new medicine')).toBeVisible();
  await page.getByTestId('new-medicines-schedule').click();
  await page.getByTestId('new-medicines-schedule-option-ScheduleH').click();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Add and fill the lines' }).click();
  await expect(page.getByText('1 medicine added')).toBeVisible();
  await expect(page.getByText('2 items · ≈ ₹319.20 before GST')).toBeVisible();
  await expect(page.getByText('Matches invoice')).toBeVisible();

  await page.getByTestId('receipt-save').click();
  await page.getByTestId('receipt-post').click();
  await page.getByTestId('receipt-post-confirm').click();
  await expect(page.getByText('Receipt posted')).toBeVisible();
  await page.goBack();
  await page.goBack();
  const stock = stockOn(page);
  await stock.lookUp('Oshvira Plus 250 Cap');
  await expect(stock.onHand).toContainText('80');
  await expect(page.getByText('NX101').first()).toBeVisible();
  await expect(page.getByText('NX102').first()).toBeVisible();
});
