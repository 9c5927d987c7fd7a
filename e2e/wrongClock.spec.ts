/*
 * Runs the same sale and payment on devices whose clocks are a day fast and a day slow. The new
 * invoice must still be listed first and the payment form must propose the same fixed date in both
 * runs, so neither may follow the device's clock.
 */
import { counterOn } from './counter';
import { expect, test } from './journey';
import { openDebtor } from './openDebtor';
import { SHOWCASE } from '../service/demo/showcase';

const DAY_MS = 86_400_000;

for (const [device, shiftMs] of [
  ['a day ahead', DAY_MS],
  ['a day behind', -DAY_MS],
] as const) {
  test(`on a device whose clock is ${device}, today is the pharmacy's`, async ({ page, signIn }) => {
    const counter = counterOn(page);
    // An init script runs before the page's own scripts on every load, so the shift also holds
    // after the later goto. The original now is kept first; calling Date.now inside its
    // replacement would never end.
    await page.addInitScript((ms) => {
      const { now } = Date;
      Date.now = () => now() + ms;
    }, shiftMs);
    await signIn('owner');
    await counter.open();
    await counter.add(SHOWCASE.everyday);
    await counter.pay();
    await counter.save();
    const number = await counter.savedNumber();
    await page.getByTestId('billing-invoices').click();
    await expect(page.getByTestId(/^invoice-[0-9a-f-]{36}$/).first()).toContainText(String(number));

    await page.goto('/');
    await openDebtor(page);
    await page.getByRole('button', { name: 'Record payment received' }).click();
    const payment = page.getByRole('dialog', { name: 'Payment received' });
    await expect(payment.getByTestId('pay-date')).toHaveValue('2027-01-01');
    await payment.getByLabel('Amount (₹)').fill('10');
    await payment.getByText('Cash', { exact: true }).click();
    await payment.getByRole('button', { name: 'Record' }).click();
    await expect(page.getByText(/^Receipt .+ recorded$/)).toBeVisible();
  });
}
