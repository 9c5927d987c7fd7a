/*
 * Follows stock through a branch transfer and a shelf count while a second device acts on the same
 * records. In the first test the owner's device holds an open cancel question while the page
 * receives the transfer, so the late confirmation must be turned down. In the second, insulin is
 * sold between the steps of a count, and the final stock must reflect both the sales and the
 * counted shortage. The order of steps across the two devices is what is being tested; moving one
 * changes the case.
 */
import { counterOn } from './counter';
import { expectAccessible } from './expectAccessible';
import { expect, test } from './journey';
import { stockOn } from './stockOn';

test('stock leaves one branch and arrives in another', async ({ page, elsewhere: ownersDevice, signIn }) => {
  await signIn('stock');
  const stock = stockOn(page);
  await stock.lookUp('Paracetamol 650 mg Tablets');
  await page.getByTestId('product-stock-move').click();
  await page.getByRole('button', { name: /To another branch/ }).click();
  await page.getByTestId('tline-0-quantity').fill('100');
  // Sent without a branch on purpose: the form must ask for one and keep the quantity for the
  // second attempt.
  await page.getByRole('button', { name: 'Send transfer' }).click();
  await expect(page.getByText('Choose the branch to send to.')).toBeVisible();
  await expectAccessible(page);
  await page.getByTestId('transfer-to-branch').click();
  await page.getByText('Hadapsar (HDP)').click();
  await page.getByRole('button', { name: 'Send transfer' }).click();
  await expect(page.getByText('Transfer sent')).toBeVisible();
  await expect(page.getByLabel('From KTD to HDP, on the way')).toBeVisible();
  await expectAccessible(page);

  // Another device still shows it in transit when it has arrived.
  await signIn('owner', ownersDevice);
  await ownersDevice.getByRole('tab', { name: 'Stock' }).click();
  await ownersDevice.getByTestId('stock-transfers').click();
  await ownersDevice.getByTestId('transfers-segment-outgoing').click();
  // The pattern wants a 36-character id after the prefix, so buttons such as transfer-cancel don't
  // match; the text then picks the transfer sent in this test.
  await ownersDevice
    .getByTestId(/^transfer-[0-9a-f-]{36}$/)
    .filter({ hasText: 'sent today' })
    .click();
  // This only opens the question. It is confirmed after the goods have been received, when this
  // device's view is out of date.
  await ownersDevice.getByTestId('transfer-cancel').click();

  await page.goBack();
  // The 100 tablets on the way no longer count as on hand at the sending branch, though nobody has
  // received them yet.
  await expect(stock.onHand).toHaveAccessibleName(/: 1,100 tablets\./);
  await page.goBack();
  await page.getByRole('tab', { name: 'More' }).click();
  // The same page now changes to the receiving branch, since the transfer is incoming only there.
  await page.getByTestId('branch-item').click();
  await page.getByText('Hadapsar (HDP)').click();
  await page.getByRole('tab', { name: 'Stock' }).click();
  await page.getByTestId('stock-incoming').click();
  await page
    .getByTestId(/^transfer-[0-9a-f-]{36}$/)
    .filter({ hasText: 'sent today' })
    .click();
  await page.getByTestId('transfer-receive').click();
  await expect(page.getByTestId('transfer-receive-location')).toContainText('Shop floor');
  await page.getByTestId('transfer-receive-confirm').click();
  await expect(page.getByText('Transfer received')).toBeVisible();
  await expect(page.getByLabel('From KTD to HDP, arrived')).toBeVisible();

  await ownersDevice.getByTestId('transfer-cancel-confirm').click();
  await expect(ownersDevice.getByText('This transfer is already received.')).toBeVisible();
  await ownersDevice.getByRole('dialog').getByRole('button', { name: 'Close' }).click();
  // After the refusal the owner's device must have caught up: a received transfer offers no
  // cancelling.
  await expect(ownersDevice.getByTestId('transfer-cancel')).toHaveCount(0);
});

test('a shelf is counted while its stock is sold', async ({
  page,
  elsewhere: counterDevice,
  pharmacy,
  signIn,
}) => {
  await signIn('owner', counterDevice);
  const insulin = 'Insulin Human 40 IU/ml Injection';
  // Sells insulin on the second device, so the count on the first page stays open and untouched.
  // Doctor and patient are filled in before payment. It is called twice: once after the shelf
  // figure is typed, once after all counts are saved.
  const sellInsulin = async () => {
    const counter = counterOn(counterDevice);
    await counter.open();
    await counter.add(insulin);
    await counterDevice.getByLabel('Doctor', { exact: true }).fill('Dr Kulkarni');
    await counterDevice.getByLabel('Patient').fill('Asha');
    await counter.pay();
    await counter.save();
    await counter.savedNumber();
  };
  await signIn('owner');
  await page.getByRole('tab', { name: 'Stock' }).click();
  await page.getByTestId('stock-counts').click();
  await page.getByRole('button', { name: 'Start a count' }).click();
  await page.getByTestId('count-location').click();
  await page.getByText('Fridge', { exact: true }).last().click();
  await page.getByTestId('count-start-confirm').click();
  await expect(page.getByText(/^0 of\s\d+ batches counted$/)).toBeVisible();
  await expectAccessible(page);

  const entry = page.getByRole('textbox', { name: new RegExp(`^Counted, ${insulin} batch`) });
  await entry.fill('1198');
  await sellInsulin();
  // The pharmacy goes away and comes back between typing and submitting. The test neither signs in
  // again nor retypes, so the 1198 has to be kept.
  await pharmacy.close();
  await pharmacy.reopen();
  await page.getByRole('button', { name: 'Submit count' }).click();
  await expect(
    page.getByText(/batches have not been counted yet\. Enter 0 for any not found\.$/),
  ).toBeVisible();
  // 1,198 counted and 2 short means 1,200 expected, although a sale came after the entry: the
  // shortage is measured against the stock at the time of counting.
  await expect(page.getByLabel('Short by 2')).toBeVisible();

  await page.getByTestId('count-filter-todo').click();
  const open = page.getByTestId(/^count-entry-\w+$/);
  // Runs from the last row to the first, so that the positions still to come hold even if a filled
  // row drops out of the to-do filter. With three rows it takes 2, 1, 0.
  for (let left = await open.count(); left > 0; left -= 1) {
    const row = open.nth(left - 1);
    // Climbs from the text box to the nearest element around it that contains "Expected", which is
    // where the row's figure stands.
    const expected = await row.locator('xpath=ancestor::*[contains(., "Expected")][1]').textContent();
    // "Expected 1,200" is typed as 1200, so these rows show no difference and the insulin remains
    // the only shortage.
    await row.fill(/Expected ([\d,]+)/.exec(expected ?? '')?.[1]?.replace(',', '') ?? '');
  }
  await page.getByRole('button', { name: 'Save counts' }).click();
  await expect(page.getByText('Everything is counted')).toBeVisible();

  await sellInsulin();

  await page.getByRole('button', { name: 'Submit count' }).click();
  await expect(page.getByText('Differences sent for approval')).toBeVisible();
  await page.getByRole('button', { name: 'Open the adjustment' }).click();
  await expect(page.getByLabel('Removed, 2')).toBeVisible();
  await page.getByTestId('adjustment-approve').click();
  await page.getByTestId('adjustment-approve-confirm').click();
  await expect(page.getByText('Adjustment approved')).toBeVisible();

  const stock = stockOn(counterDevice);
  await stock.lookUp(insulin);
  // 1,200 less the 2 adjusted and one for each of the two sales leaves 1,196. A count that
  // overwrote the stock with 1,198 would lose the sales.
  await expect(stock.onHand).toHaveAccessibleName(/: 1,196 /);
});
