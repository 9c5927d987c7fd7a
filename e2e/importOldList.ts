import type { Page } from '@playwright/test';
import { join } from 'node:path';

import { expectAccessible } from './expectAccessible';
import { expect } from './journey';
import { pickFile } from './pickFile';

/** 400 medicines with the faults of real lists. */
const OLD_LIST = join(__dirname, '..', 'service', 'imports', 'old-software.csv');

/** Brings in what the shop's old software exports, from the page for suppliers' lists. */
export async function importOldList(page: Page): Promise<void> {
  await pickFile(page, 'Choose CSV or Excel file', OLD_LIST);
  await expect(page.getByTestId('import-file')).toContainText('400 rows');
  await page.getByLabel('Where is this list from?').fill('Old software');
  const check = () => page.getByRole('button', { name: 'Check', exact: true }).click();
  const answer = async (column: string, said: string, place = 0) => {
    const field = `import-answer-${column}`;
    await page.getByTestId(field).nth(place).click();
    // The list that was just closed may still be on its way out.
    await page.getByTestId(`${field}-option-${said}`).last().click();
  };

  await check();
  const questions = page.getByTestId('import-preview');
  await answer('manufacturer', 'other');
  await expect(questions).toContainText(/^([89]|10) problems to fix/);
  await expectAccessible(page);
  // One name has lost its letters and is typed; all the others, which the catalogue may have already, are left out.
  await answer('product_name', 'type');
  await page.getByLabel('Product name', { exact: true }).fill('अश्वगंधा चूर्ण');
  const names = await page.getByTestId('import-answer-product_name').count();
  for (let place = 1; place < names; place += 1) await answer('product_name', 'out', place);
  const codes = await page.getByTestId('import-answer-hsn_code').count();
  for (let place = 0; place < codes; place += 1) await answer('hsn_code', 'empty', place);
  await answer('barcode', 'empty');
  await answer('manufacturer', 'other');
  await answer('schedule', 'None', 0);
  await answer('schedule', 'H', 1);
  await check();
  // Without its code nobody knows any more that glucose is no medicine.
  await answer('schedule', 'None');
  await check();
  await page.getByRole('button', { name: /^Import 3\d\d products/ }).click();
  await expect(questions).toContainText('Imported');
}
