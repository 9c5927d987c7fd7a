/*
 * Checks the home screen from two sides: an owner whose net sales grow by a sale made on another
 * device, and a stock keeper who gets ways into the work in place of figures.
 */
import { counterOn } from './counter';
import { expectAccessible } from './expectAccessible';
import { expect, test } from './journey';
import { SHOWCASE } from '../service/demo/showcase';

const rupees = (text: string | null) => Number((text ?? '').replace(/[^\d.]/g, ''));

test("a sale at the counter reaches the owner's home screen untouched", async ({
  page,
  elsewhere: cashier,
  signIn,
}) => {
  await signIn('owner');
  const netSales = page.getByTestId('home-net-sales');
  await expect(netSales).toBeVisible();
  await expectAccessible(page);
  const before = rupees(await netSales.textContent());

  await signIn('cashier', cashier);
  const counter = counterOn(cashier);
  await counter.open();
  await counter.add(SHOWCASE.everyday);
  // Only what follows the first ₹ is passed on, since rupees() would run other digits of the label
  // into the price.
  const price = rupees((await counter.payButton.textContent())?.split('₹')[1] ?? '');
  await counter.pay();
  await counter.save();
  await counter.savedNumber();

  // The owner's page isn't reloaded, so the figure is read again until it has grown by the price.
  await expect(async () =>
    expect(rupees(await netSales.textContent())).toBeCloseTo(before + price, 2),
  ).toPass();
});

test('who sees no figures finds the way into the work', async ({ page, signIn }) => {
  await signIn('stock');
  await expect(page.getByText('Welcome to Kothrud')).toBeVisible();
  await expect(page.getByText('Look up stock in Stock.')).toBeVisible();
  await expect(page.getByTestId('home-net-sales')).toHaveCount(0);
  await page.getByTestId('home-action-low-stock').click();
  await expect(page.getByRole('heading', { name: 'Low stock' })).toBeVisible();
});
