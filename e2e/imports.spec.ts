/*
 * Drives the import pages with files made on the spot and with stored ones: suppliers' product
 * lists, the old software's list, a workbook, and customers with their dues. The usual path is to
 * pick a file, check it, answer or mend what the check finds, and import. A check belongs to the
 * file it was made for, so choosing another file calls for a new check. Each test has a pharmacy
 * of its own and can rely on its demo data alone.
 */
import type { Page } from '@playwright/test';
import { join } from 'node:path';

import { expectAccessible } from './expectAccessible';
import { importOldList } from './importOldList';
import { expect, test } from './journey';
import { openSetup } from './openSetup';
import { csvFile, pickFile } from './pickFile';

const WORKBOOK = join(__dirname, '..', 'service', 'imports', 'medicines.xlsx');

const HEADER = 'Item Name,Mfg,Packing,HSN/SAC,Schedule,EAN,MRP';
/**
 * The first two rows are one product in two packs, and only the first has a barcode. The three
 * rows therefore make 2 products, 3 packs and 1 barcode, and Velmora with its schedule H leaves 1
 * product sold without a prescription. Changing a row changes the sums expected below.
 */
const GOOD_ROWS = [
  "Nirvaq 250 Tab,Oshvira,10's,30049099,None,12345670,52",
  "Nirvaq 250 Tab,Oshvira,15's,30049099,None,,78",
  'Velmora 40 Cap,Zorvita,1x10,30049099,H,,90',
];
/**
 * The quoted name has a comma in it, so a reader that splits at every comma would shift the
 * columns. The row is also meant to fail on its code and on a packing without a number.
 */
const CARTON = '"Kesha Care, large",Oshvira,Large,30051111,None,,65';

async function openImport(page: Page): Promise<void> {
  await page.getByRole('tab', { name: 'Products' }).click();
  await page.getByRole('button', { name: 'Import supplier list' }).click();
  // The entry comes with the demo pharmacy. Waiting for it makes sure that the history has loaded
  // before a test counts or adds anything.
  await expect(page.getByTestId('import-history')).toContainText('sahyog-product-list.xlsx');
}

test("a supplier's list is checked, corrected and imported, and its barcodes are found", async ({
  page,
  signIn,
}) => {
  await signIn('owner');
  await openImport(page);
  const answer = page.getByTestId('import-preview');
  const check = () => page.getByRole('button', { name: 'Check', exact: true }).click();

  await pickFile(page, 'Choose CSV or Excel file', csvFile('sahyog.csv', HEADER, ...GOOD_ROWS, CARTON));
  await expect(page.getByTestId('import-unused')).toHaveText('Not imported: MRP');
  await page.getByLabel('Where is this list from?').fill('Sahyog, Jan 2027');
  await check();
  await expect(answer).toBeInViewport();
  await expect(answer).toContainText('4 problems to fix');
  for (const place of ['4 · Mfg', '5 · HSN/SAC', '5 · Base unit', '5 · Units per pack']) {
    await expect(answer).toContainText(`Line ${place}`);
  }
  await expectAccessible(page);

  await pickFile(page, 'Choose another', csvFile('sahyog.csv', HEADER, ...GOOD_ROWS));
  // The old result has to go with the old file, or its problems would seem to belong to the new
  // one.
  await expect(answer).toHaveCount(0);
  await page.getByRole('switch', { name: 'Add new manufacturers' }).click();
  await check();
  await expect(answer).toContainText('2 products · 1 sold without a prescription · 3 packs · 1 barcode');
  await page.getByRole('button', { name: 'Import 2 products' }).click();
  await expect(page.getByText('Imported 2 products')).toBeVisible();
  await expect(page.getByTestId('import-history')).toContainText('Sahyog, Jan 2027');

  // The same file is checked again now that its products exist. Two lines are still reported until
  // blanks may be filled in, and after that the 3 rows bring nothing new.
  await check();
  await expect(answer).toContainText('2 lines · Item Name');
  await page.getByRole('switch', { name: /^Fill in blanks/ }).click();
  await check();
  await expect(answer).toContainText('3 rows with nothing to change');

  await page.goBack();
  const search = page.getByTestId('product-search');
  // Enter after the whole barcode opens the product itself, with no choosing from a list.
  await search.fill('12345670');
  await search.press('Enter');
  await expect(page.getByTestId('product-hero')).toContainText('Nirvaq 250 Tab');
});

test('the whole list of the old software comes in after a few answers', async ({ page, signIn }) => {
  await signIn('owner');
  await openImport(page);
  await importOldList(page);
  await page.goBack();
  await page.getByTestId('product-search').fill('parazol');
  // An exact match minds capitals. Without it this text would also match the Parazol below, and an
  // expectation on two elements fails.
  await expect(page.getByText('PARAZOL 500 TAB', { exact: true })).toBeVisible();
  await expect(page.getByText('Parazol 500 Tab (Pranjeya)')).toBeVisible();
});

test('an import whose answer is lost is not made twice', async ({ page, signIn }) => {
  await signIn('owner');
  await openImport(page);
  // These two rows are two packs of one product, hence "Import 1 product" below.
  await pickFile(page, 'Choose CSV or Excel file', csvFile('sahyog.csv', HEADER, ...GOOD_ROWS.slice(0, 2)));
  await page.getByLabel('Where is this list from?').fill('Sahyog');
  await page.getByRole('button', { name: 'Check', exact: true }).click();

  // The list arrives, but whoever sent it never hears of it.
  await page.route('**/api/v1/catalog/imports', async (route) => {
    await route.fetch();
    await route.abort();
  });
  const importList = page.getByRole('button', { name: 'Import 1 product' });
  await importList.click();
  await expect(page.getByTestId('import-error')).toContainText("Can't reach the server.");
  await page.unroute('**/api/v1/catalog/imports');
  // The answers come through again, and checking the same file must show that it is already in.
  // The single history entry proves that the first request counted and no second one was made.
  await page.getByRole('button', { name: 'Check', exact: true }).click();
  await expect(page.getByTestId('import-preview')).toContainText('Imported');
  await expect(page.getByTestId('import-history').getByText('Sahyog', { exact: true })).toHaveCount(1);
});

test('a workbook is read like a CSV file, and a file that can not be read says why', async ({
  page,
  pharmacy,
  signIn,
}) => {
  await signIn('owner');
  await openImport(page);
  await pickFile(page, 'Choose CSV or Excel file', WORKBOOK);
  await expect(page.getByTestId('import-file')).toContainText('medicines.xlsx');
  await expect(page.getByTestId('import-unused')).toHaveText('Not imported: MRP, Expiry, Disc');

  const refused = page.getByTestId('import-pick-error');
  // 4 × 1024 × 1024 + 1 = 4,194,305 characters, just past the 4 MB that the page accepts.
  await pickFile(page, 'Choose another', csvFile('large.csv', 'x'.repeat(4 * 1024 * 1024 + 1)));
  await expect(refused).toHaveText('The file is larger than 4 MB. Split it into smaller files.');
  // A NUL character gives the file away as no text, although its name ends in .csv.
  await pickFile(page, 'Choose another', csvFile('photo.csv', '\0'));
  await expect(refused).toHaveText("This isn't a text file. Save the supplier's Excel file as CSV first.");
  // The workbook could be read before, so what fails now is reaching the server. The file chosen
  // earlier must stay in place when its replacement can't be read.
  await pharmacy.close();
  await pickFile(page, 'Choose another', WORKBOOK);
  await expect(refused).toHaveText("Can't reach the server. Check your connection and try again.");
  await expect(page.getByTestId('import-file')).toContainText('medicines.xlsx');
});

test('customers come over from the old software with what they owe now', async ({ page, signIn }) => {
  await signIn('owner');
  await openSetup(page, 'CustomerImport');
  const answer = page.getByTestId('party-import-result');
  const check = () => page.getByRole('button', { name: 'Check file' }).click();
  const header = 'Party Name,Mobile No,Opening Balance,Closing Balance';

  // The file has two balances, and the closing one is what the customer owes now. The opening one
  // is listed as not imported, and the mobile number is too short on purpose.
  const faulty = csvFile('old.csv', header, 'Asha Kale,98200,1200 Dr,3400 Dr');
  await pickFile(page, 'Choose Excel or CSV file', faulty);
  await expect(page.getByTestId('import-unused')).toHaveText('Not imported: Opening Balance');
  await check();
  await expect(answer).toContainText('Line 2 · Mobile No');
  await expectAccessible(page);

  // Ravi has neither a number nor a balance and still counts as a customer: 2 customers, but only
  // 1 due of ₹3,400. The space within Asha's number is accepted.
  const mended = csvFile('old.csv', header, 'Asha Kale,98200 11111,1200 Dr,3400 Dr', 'Ravi Joshi,,,');
  await pickFile(page, 'Choose another', mended);
  await check();
  await expect(answer).toContainText('2 new customers · 1 opening due, total ₹3,400.00');
  await page.getByRole('button', { name: 'Import 2 customers' }).click();
  await expect(page.getByText('2 customers imported')).toBeVisible();
  await expectAccessible(page);

  // Back to the section tabs.
  await page.goBack();
  await page.goBack();
  await page.getByTestId('customers-item').click();
  await page.getByTestId('customer-list-search').fill('Asha Kale');
  await page.getByTestId('customer-list').getByRole('button', { name: 'Asha Kale' }).first().click();
  await expect(page.getByTestId('customer-balance')).toContainText('₹3,400.00');
});
