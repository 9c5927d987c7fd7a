/*
 * Follows goods through the stock screens: a write-off that a second person approves, opening
 * stock that is then sold, and places that are set up, retired and moved. The first test needs two
 * devices, since the keeper sends the request and the manager's open page has to receive it.
 * stockOn looks a product up and reads its figure, and counterOn makes the sale whose effect on
 * that figure is checked.
 */
import { counterOn } from './counter';
import { expectAccessible } from './expectAccessible';
import { expect, test } from './journey';
import { stockOn } from './stockOn';

test('expired stock leaves the books when the manager approves it', async ({
  page,
  elsewhere: managersDevice,
  signIn,
}) => {
  await signIn('manager', managersDevice);
  // The manager's page is open and signed in before the request is sent, so the request has to
  // turn up there without a reload.
  await expect(managersDevice.getByTestId('notifications-bell').first()).toBeVisible();

  await signIn('stock');
  const stock = stockOn(page);
  await stock.lookUp('Vitamin C 500 mg Tablets');
  // All 60 are on hand but none can be sold. The reorder level below is 20, so Low stock goes by
  // the sellable 0 and not by the 60.
  await expect(stock.onHand).toHaveAccessibleName(
    'On hand at Kothrud: 60 tablets. Sellable 0, not sellable 60. Low stock.',
  );
  await expect(page.getByText('Reorder at 20 tablets · order 100')).toBeVisible();
  await expect(page.getByText('MRP ₹24.00 per Strip of 10')).toBeVisible();
  await expectAccessible(page);

  await page.getByRole('button', { name: /^More for batch/ }).click();
  await page.getByRole('button', { name: /^Write off/ }).click();
  await expect(page.getByRole('heading', { name: 'Write off' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Location: Shop floor' })).toBeVisible();
  await expectAccessible(page);
  await page.getByTestId('line-0-quantity').fill('60');
  await page.getByRole('button', { name: 'Send for approval · 1 line' }).click();
  await expect(page.getByText('Sent for approval')).toBeVisible();
  await expect(
    page.getByText('Waiting for approval by Vasudha Nagarkar (owner), Sanjay Bhoite (manager)'),
  ).toBeVisible();
  await expect(page.getByLabel('Removed, 60')).toBeVisible();

  await managersDevice.getByRole('button', { name: 'Review' }).click();
  // The pattern takes just ids that end in 36 hex digits and hyphens, so other ids that begin with
  // adjustment-, such as the confirm button's, do not match.
  await managersDevice
    .getByTestId(/^adjustment-[0-9a-f-]{36}$/)
    .filter({ hasText: 'write off' })
    .click();
  await managersDevice.getByRole('button', { name: 'Approve', exact: true }).click();
  await managersDevice.getByTestId('adjustment-approve-confirm').click();
  await expect(managersDevice.getByText('Adjustment approved')).toBeVisible();
  await expect(managersDevice.getByText(/^SA/).first()).toBeVisible();
  await expectAccessible(managersDevice);

  // The page learns of the decision by itself.
  await expect(page.getByText(/^SA/).first()).toBeVisible();
  await page.goBack();
  await expect(page.getByText('No stock here')).toBeVisible();
});

test('what lay on the shelf on the first day can be sold', async ({ page, signIn }) => {
  await signIn('owner');
  await page.getByRole('tab', { name: 'Stock' }).click();
  await page.getByRole('button', { name: 'Load opening stock' }).click();
  await page.getByRole('button', { name: 'Choose product' }).click();
  await page.getByRole('textbox', { name: 'Name or barcode' }).fill('Loratadine 10 mg Tablets');
  await page.getByRole('button').filter({ hasText: 'Loratadine 10 mg Tablets' }).first().click();
  await page.getByTestId('line-0-location').click();
  // The place may be offered as a radio button or as plain text. Where both match, first keeps the
  // locator to one element, as a click needs.
  await page
    .getByRole('radio', { name: 'Shop floor', exact: true })
    .or(page.getByText('Shop floor', { exact: true }))
    .first()
    .click();
  await page.getByLabel('Batch number').fill('LT2601');
  // Four digits are enough: 0827 is read as 08/2027, which is checked below after the next field
  // has been filled.
  await page.getByLabel('Expiry (MM/YYYY)').fill('0827');
  await page.getByLabel('MRP', { exact: true }).fill('45.50');
  await expect(page.getByLabel('Expiry (MM/YYYY)')).toHaveValue('08/2027');
  await page.getByTestId('line-0-quantity').fill('50');
  await page.getByRole('button', { name: 'Save and update stock · 1 line' }).click();
  await expect(page.getByText('Stock updated')).toBeVisible();
  await page.goBack();

  const counter = counterOn(page);
  await counter.open();
  await counter.add('Loratadine 10 mg Tablets');
  // A strip of 10 at 45.50 comes to 46.00, in whole rupees. Selling it takes 10 of the 50 loaded
  // tablets, hence the 40 further down.
  await expect(counter.payButton).toHaveText(/₹46\.00/);
  await counter.pay();
  await counter.save();
  await counter.savedNumber();

  const stock = stockOn(page);
  await stock.lookUp('Loratadine 10 mg Tablets');
  await expect(stock.onHand).toHaveAccessibleName(/: 40 tablets\./);
  await expect(page.getByText(/^Exp 08\/27\s· /)).toBeVisible();
});

test('a manager sets up places and moves a whole shelf', async ({ page, signIn }) => {
  await signIn('manager');
  await page.getByRole('tab', { name: 'Stock' }).click();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Locations' }).click();
  await page.getByRole('button', { name: 'Add location' }).click();
  await page.getByLabel('Name', { exact: true }).fill('Rack B');
  await page.getByRole('radio', { name: 'Rack' }).click();
  await page.getByTestId('location-parent').click();
  await page.getByText('Shop floor', { exact: true }).last().click();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('button', { name: 'Shop floor › Rack B, Rack' })).toBeVisible();
  await expectAccessible(page);

  await page.getByRole('button', { name: 'More for Store room' }).click();
  await page.getByRole('button', { name: /^Retire Can't be chosen/ }).click();
  const question = page.getByRole('dialog', { name: 'Retire Store room?' });
  await question.getByRole('button', { name: 'Retire', exact: true }).click();
  // The room may be chosen for retiring but is refused while it holds stock. The question stays
  // open after that and has to be closed by hand.
  await expect(page.getByText('Move or adjust the stock in this location first.')).toBeVisible();
  await question.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'More for Shop floor' }).click();
  // Edit shows that the menu has opened; without that wait the missing Retire would prove nothing.
  await expect(page.getByRole('button', { name: 'Edit' })).toBeVisible();
  await expect(page.getByRole('button', { name: /^Retire Can't be chosen/ })).toHaveCount(0);
  await page.getByRole('dialog', { name: 'Shop floor' }).getByRole('button', { name: 'Close' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.goBack();

  await page.getByRole('button', { name: 'Move a shelf' }).click();
  const move = async () => {
    await page.getByLabel('From shelf (e.g. AA1)').fill('ab1');
    await page.getByLabel('To shelf (e.g. BA3)').fill('zz1');
    await page.getByRole('button', { name: 'Move shelf' }).click();
  };
  await move();
  await expect(page.getByText('10 products moved from AB1 to ZZ1')).toBeVisible();
  // The first move has emptied AB1, so the same move now finds nothing. Shelf names typed in small
  // letters come back in capitals.
  await move();
  await expect(page.getByText('No product is kept on shelf AB1.')).toBeVisible();
});
