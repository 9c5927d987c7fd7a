/*
 * Pays a supplier 100 rupees too much, sees the excess kept as an advance, then cancels the
 * payment and expects the old debt back. The debt is read from the payment dialog at the start and
 * compared with the account at the end, so the steps depend on each other.
 */
import { expectAccessible } from './expectAccessible';
import { expect, test } from './journey';
import { openPurchasing } from './openPurchasing';

test('a supplier is paid more than is owed, and the payment is taken back', async ({ page, signIn }) => {
  await signIn('owner');
  await openPurchasing(page);
  await page.getByTestId('purchasing-payables').click();
  await expect(page.getByTestId('payables-owed')).toBeVisible();
  await expectAccessible(page);

  await page.getByRole('button', { name: 'Pay Sahyog Pharma Agencies' }).click();
  const payment = page.getByRole('dialog', { name: 'Record payment' });
  const full = payment.getByText(/^Full balance/);
  // Kept as displayed text, not as a number, because the warning and the final balance must show
  // the same string.
  const owed = (await full.textContent())?.replace('Full balance ', '') ?? '';
  await full.click();
  const amount = payment.getByLabel('Amount (₹)');
  // Pressing the full balance has filled in the amount. If it reads 2500.00, this makes it
  // 2600.00, and the account ends 100.00 in advance whatever the debt was.
  await amount.fill((Number(await amount.inputValue()) + 100).toFixed(2));
  await expect(payment.getByText('Loyalty points')).toHaveCount(0);
  await payment.getByText('Bank transfer', { exact: true }).click();
  const record = payment.getByRole('button', { name: 'Record' });
  // Pressed too early on purpose: the missing reference and the unconfirmed excess must both be
  // reported at once.
  await record.click();
  await expect(payment.getByText('Enter the UTR or cheque number.')).toBeVisible();
  await expect(payment.getByText(`More than the ${owed} owed`)).toBeVisible();
  await expectAccessible(page);

  await payment.getByLabel('UTR / cheque number').fill('UTR4471');
  await payment.getByRole('switch', { name: /^Pay in advance/ }).click();
  await record.click();
  await expect(page.getByText(/^Payment .+ recorded$/)).toBeVisible();
  const balance = page.getByTestId('account-balance');
  await expect(balance).toHaveText('₹100.00');
  await expect(page.getByText('Advance with supplier')).toBeVisible();

  await page.getByText('Payments', { exact: true }).click();
  await page
    .getByRole('button', { name: /^Cancel payment/ })
    .first()
    .click();
  const cancel = page.getByRole('dialog', { name: /^Cancel payment/ });
  const confirm = cancel.getByRole('button', { name: 'Cancel payment' });
  await confirm.click();
  await expect(cancel.getByText('Say why (e.g. cheque bounced).')).toBeVisible();
  await cancel.getByLabel('Reason').fill('Sent twice');
  await confirm.click();
  await expect(balance).toHaveText(owed);
  await expect(page.getByText('Reason: Sent twice')).toBeVisible();
  await expectAccessible(page);
});
