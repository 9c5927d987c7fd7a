/*
 * Covers a product's life at both ends. In the first test an unknown barcode leads to a new
 * product with opening stock, which the same barcode then puts on a bill. In the second an
 * incomplete product gets its HSN code and labels, and after the owner stops it the counter no
 * longer offers it.
 */
import { catchPrints } from './catchPrints';
import { counterOn } from './counter';
import { expectAccessible } from './expectAccessible';
import { expect, test } from './journey';
import { SHOWCASE } from '../service/demo/showcase';

test('a medicine that nobody knows is added with its stock while the customer waits, and sold', async ({
  page,
  signIn,
}) => {
  const counter = counterOn(page);
  await signIn('manager');
  await page.getByRole('tab', { name: 'Products' }).click();
  const search = page.getByTestId('product-search');
  await search.fill('12345670');
  await search.press('Enter');
  await expect(page.getByText(/^No product has barcode 12345670\. /)).toBeVisible();
  // The box must empty itself after a code, or the next one would be added to the end of this one.
  await expect(search).toHaveValue('');
  await expectAccessible(page);

  // The barcode goes along to the form, so it isn't typed again; the saved product must show it.
  await page.getByRole('button', { name: 'Add as new product' }).click();
  await expect(page.getByText('Barcode 12345670 will be added to the first pack')).toBeVisible();
  await page.getByLabel('Product name').fill('Nirvaq 250 mg Tablets');
  await page.getByRole('button', { name: /^HSN code/ }).click();
  await page.getByTestId('hsn-search').fill('medicaments');
  await page.getByText('30049099 · 5% GST').click();
  await page.getByLabel('First pack name').fill('Strip of 10');
  await page.getByLabel('Pack size').fill('10');
  await page.getByRole('switch', { name: /^Sell loose units/ }).click();
  // Stock is entered in packs and counted in units: 3 strips of 10 add 30 tablets.
  await page.getByLabel('Quantity (Strip of 10)').fill('3');
  await expect(page.getByText('Adds 30 tablets')).toBeVisible();
  await page.getByLabel('Batch number').fill('NV01');
  await page.getByLabel('MRP per Strip of 10').fill('52');
  const save = page.getByTestId('product-save');
  // Saved without an expiry first, to see that opening stock is refused until it has one.
  await save.click();
  await expect(page.getByText('Enter the expiry as on the pack, e.g. 08/2027.')).toBeVisible();
  // A short form is enough: one digit for the month and two for the year.
  await page.getByLabel('Expiry (MM/YYYY)').fill('8/29');
  await expectAccessible(page);
  await save.click();
  await expect(page.getByText('Product added with 3 × Strip of 10 in stock')).toBeVisible();
  await expect(page.getByTestId('product-barcode-12345670')).toBeVisible();

  await page.goBack();
  await counter.open();
  await counter.openSearch();
  await counter.search.fill('12345670');
  await counter.search.press('Enter');
  // Enter on a full barcode puts the product straight into the cart, with no result to choose.
  await expect(page.getByTestId('cart-0')).toContainText('Nirvaq 250 mg Tablets');
});

test('a medicine gets its HSN code and its labels, and is sold until the owner stops it', async ({
  page,
  signIn,
}) => {
  const counter = counterOn(page);
  await catchPrints(page);
  await signIn('owner');
  await page.getByRole('tab', { name: 'Products' }).click();
  await page.getByTestId('product-search').fill(SHOWCASE.incomplete);
  await page.getByText(SHOWCASE.incomplete, { exact: true }).click();
  await page.getByRole('button', { name: 'Add HSN code' }).click();
  await page.getByTestId('hsn-search').fill('medicaments');
  await page.getByText('30049099 · 5% GST').click();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Product saved')).toBeVisible();

  await page.getByRole('button', { name: 'Print labels' }).click();
  const labels = page.getByRole('dialog', { name: 'Barcode labels' });
  await labels.getByText('Box of 10 strips').click();
  await expectAccessible(page);
  await labels.getByRole('button', { name: 'Print' }).click();
  const sheet = page.frameLocator('[data-testid=printed]').locator('img');
  // No number of labels is chosen in the dialog, so 24 is what it offers by itself.
  await expect(sheet).toHaveCount(24);
  await expect(page.getByText('Own label')).toBeVisible();

  await page.getByRole('button', { name: 'Stop selling this product' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Stop selling' }).click();
  await expect(page.getByText('Product deactivated')).toBeVisible();
  const back = page.getByRole('button', { name: 'Back', exact: true });
  // isVisible answers at once without waiting, so the step is skipped where the layout shows no
  // Back button.
  if (await back.isVisible()) await back.click();
  await counter.open();
  await counter.openSearch();
  await counter.search.fill(SHOWCASE.incomplete);
  const found = (name: RegExp) => page.getByRole('button', { name });
  // A product of the same name followed by a bracket must appear first. That proves the results
  // are drawn; on a list still empty, the next check would pass for the wrong reason.
  await expect(found(/^Zinc Sulphate 20\smg Tablets \(/).first()).toBeVisible();
  // The lookahead leaves out names that go on with a bracket, so only the stopped product itself
  // would count.
  await expect(found(/^Zinc Sulphate 20\smg Tablets (?!\()/)).toHaveCount(0);
});
