/*
 * Enters supplier bills in three ways, by hand, from a photo and from a file, and checks the
 * totals against sums that can be done on paper. Each way leads to a saved receipt; the first test
 * also posts it and finds the batch in stock. The photo path needs its text handed to the service
 * beforehand, and the file path is run twice to see that the same invoice is not entered again.
 */
import type { Page } from '@playwright/test';
import { join } from 'node:path';

import { expectAccessible } from './expectAccessible';
import { expect, test } from './journey';
import { openPurchasing } from './openPurchasing';
import { csvFile, pickFile } from './pickFile';

/** Any photo will do: the service reads what was put into its readings. */
const PHOTO = join(__dirname, '..', 'service', 'demo', 'prescription.jpg');

/**
 * The cells of the photographed item lines follow this order, with the same bar between them.
 */
const ITEMS = 'Item Name | Packing | HSN/SAC | Batch No. | Exp | Qty | M.R.P. | PTR | Disc | GST';

/**
 * The columns stand in another order than on the photographed bill, and there is none for discount
 * or GST. The first product is known to the catalogue, the second is not.
 */
const INVOICE_FILE = csvFile(
  'md9002.csv',
  'Item Name,Packing,Batch No.,Exp,Qty,PTR,M.R.P.,HSN/SAC',
  'Paracetamol 650 mg Tablets,Strip of 10,PC9002,12/29,20,14.50,21,30049099',
  'Orvex Syrup,100ml,OX9002,06/29,6,61,80,30049099',
);

async function photographBill(page: Page, ...lines: string[]) {
  // The text has to be with the service before the photo is picked, since it stands for what would
  // be read from the picture.
  await page.request.post('/dev/readings', { data: { kind: 'bill', text: lines.join('\n') } });
  await page.getByRole('button', { name: 'Fill from photo of the bill' }).click();
  await pickFile(page, 'Gallery', PHOTO);
  await expect(page.getByTestId('bill-summary')).toBeVisible();
}

async function chooseProduct(page: Page, name: string) {
  await page.getByRole('textbox', { name: 'Name or barcode' }).fill(name);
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
  // This discount is an amount: 10 at 14.50 make 145, less 5 makes 140. The 2 free ones cost
  // nothing. With 5 bandages at 96, which is 480, the bill comes to 620 before GST.
  await type(0, { discount: '5' });
  await expect(page.getByText('≈ ₹140.00').first()).toBeVisible();
  await expect(page.getByTestId('rline-0-expiry')).toHaveValue('12/2028');

  await page.getByTestId('receipt-add-line').click();
  await chooseProduct(page, 'Crepe Bandage 10 cm');
  await type(1, { batch: 'CB9001', expiry: '12/2029', quantity: '5', mrp: '152', rate: '96' });
  await expect(page.getByText('2 items · ≈ ₹620.00 before GST')).toBeVisible();
  await expectAccessible(page);

  await page.getByTestId('receipt-save').click();
  await expect(page.getByText('Draft saved')).toBeVisible();
  // 5% GST on 620 is 31, which makes the 651 typed as the invoice total, and so the two match.
  await expect(page.getByTestId('receipt-total')).toHaveText('₹651.00');
  await expect(page.getByText('Matches invoice')).toBeVisible();
  await expect(page.getByText('₹31.00 GST on ₹620.00')).toBeVisible();
  await expectAccessible(page);

  await page.getByTestId('receipt-post').click();
  await expect(page.getByText(/^₹651\.00 for 2 lines\. The stock comes in now/)).toBeVisible();
  await page.getByTestId('receipt-post-confirm').click();
  await expect(page.getByText('Receipt posted')).toBeVisible();
  // Once posted, the receipt no longer offers the button, so the goods can't be brought in a
  // second time from here.
  await expect(page.getByTestId('receipt-post')).toHaveCount(0);
  await page.goBack();
  await page.goBack();

  await page.getByRole('tab', { name: 'Stock' }).click();
  await page.getByRole('button', { name: 'Search product or scan barcode' }).click();
  await chooseProduct(page, 'Paracetamol 650 mg Tablets');
  await expect(page.getByText('PC9001').first()).toBeVisible();
});

test('a photographed bill brings its supplier, a new medicine and its batches', async ({ page, signIn }) => {
  await signIn('owner');
  await openPurchasing(page);
  await page.getByRole('button', { name: 'Receive goods' }).click();
  // Here the discount is a percentage: 5 at 42 make 210, less 5% is 199.50; 3 at 42 make 126, less
  // 5% is 119.70. Together that is 319.20, and with 5% GST 335.16, the total on the bill.
  await photographBill(
    page,
    'Vaidehi Pharma',
    '12 Market Yard, Gultekdi, Pune 411037',
    'GSTIN: 27AAKFV7719L1ZE  Invoice No: VP/118  Date: 31/12/2026',
    ITEMS,
    "Oshvira Plus 250 Cap | 10's | 30049099 | NX101 | 11/29 | 5 | 60 | 42 | 5 | 5",
    "Oshvira Plus 250 Cap | 10's | 30049099 | NX102 | 02/30 | 3 | 60 | 42 | 5 | 5",
    'Total: 335.16',
  );
  await expect(page.getByText('1 medicine is not in your products yet: add it, then save')).toBeVisible();
  await expectAccessible(page);
  await page.getByTestId('bill-summary-add-supplier').click();
  await expect(
    page.getByText('Vaidehi Pharma added to your suppliers from the bill and chosen.'),
  ).toBeVisible();

  // Both lines are batches of one medicine, so it is added once, here from the second line, and
  // both lines are filled.
  await page.getByTestId('rline-1-add-medicine').click();
  await expect(page.getByText('Add 1 new medicine')).toBeVisible();
  await page.getByTestId('new-medicine-0-schedule').click();
  await expectAccessible(page);
  await page.getByTestId('new-medicine-0-schedule-option-ScheduleH').click();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Add and fill the lines' }).click();
  await expect(page.getByText('1 medicine added')).toBeVisible();
  await expect(page.getByText('2 items · ≈ ₹319.20 before GST')).toBeVisible();
  await expect(page.getByText('Matches invoice')).toBeVisible();

  await page.getByTestId('receipt-save').click();
  await expect(page.getByTestId('receipt-total')).toHaveText('₹335.16');
  await expect(page.getByText('Batch NX101').first()).toBeVisible();
  await expect(page.getByText('Batch NX102').first()).toBeVisible();
});

test("a distributor's file becomes a draft, with a product that is new to the catalogue", async ({
  page,
  signIn,
}) => {
  await signIn('owner');
  await openPurchasing(page);
  // Enters the same supplier, number and file both times, which is what makes the second run a
  // repeat of the first.
  const openImport = async () => {
    await page.getByRole('button', { name: 'Import supplier invoice' }).click();
    await page.getByTestId('invoice-import-supplier').click();
    await page.getByText('Matoshree Distributors', { exact: true }).last().click();
    await page.getByTestId('invoice-import-number').fill('MD/9002');
    await pickFile(page, 'Choose CSV or Excel file', INVOICE_FILE);
    await page.getByTestId('import-check').click();
  };
  const answer = page.getByTestId('import-preview');

  await openImport();
  await expect(answer).toContainText('1 problem to fix');
  await expect(answer).toContainText('Line 3 · Item Name');
  await expect(page.getByTestId('new-product-0')).toContainText('Orvex Syrup');
  // The first press comes before a schedule is chosen and is refused, so the product is not added
  // yet.
  await page.getByTestId('new-products-create').click();
  await expect(page.getByTestId('new-products-problem')).toHaveText(
    /Choose the schedule of every new product\.$/,
  );
  await page.getByTestId('new-product-0-schedule').click();
  await page.getByTestId('new-product-0-schedule-option-NotScheduled').click();
  await page.getByTestId('new-product-0-unit').click();
  await page.getByTestId('new-product-0-unit-option-Bottle').click();
  await page.getByTestId('new-product-0-units-0').fill('1');
  await expectAccessible(page);
  await page.getByTestId('new-products-create').click();
  await expect(page.getByText('1 product added to the catalog.')).toBeVisible();
  await expect(answer).toContainText('2 lines matched');

  await page.getByTestId('import-run').click();
  // 20 at 14.50 make 290 and 6 at 61 make 366, together 656; 5% GST adds 32.80.
  await expect(page.getByTestId('receipt-total')).toHaveText('₹688.80');
  await page.goBack();
  await openImport();
  await expect(
    page.getByText('This invoice from this supplier is already entered. Nothing new was made.'),
  ).toBeVisible();
  // The notice leads to the receipt made before, which shows the same total.
  await page.getByRole('button', { name: 'Open receipt' }).click();
  await expect(page.getByTestId('receipt-total')).toHaveText('₹688.80');
});
