/*
 * Returns one expired batch from the list of expiry returns, reads the recorded return, and checks
 * that the invoice has left the list and that the returns overview opens. The same locator finds
 * the invoice before the return and must find nothing after it.
 */
import { expectAccessible } from './expectAccessible';
import { expect, test } from './journey';
import { openPurchasing } from './openPurchasing';

test('expired stock goes back to the supplier who brought it', async ({ page, signIn }) => {
  await signIn('owner');
  await openPurchasing(page);
  await page.getByTestId('purchasing-expiry-returns').click();
  const invoice = page.getByRole('button').filter({ hasText: 'Vitamin C 500 mg Tablets · ' });
  // The invoices of suppliers to whom more can go back stand above this one, so it may not be drawn yet.
  await page.getByTestId('expiry-returns-screen').hover();
  // The wheel acts where the pointer rests, hence the hover before. Each pass scrolls 400 pixels
  // further and looks briefly, until the row exists and can be brought into view.
  await expect(async () => {
    await page.mouse.wheel(0, 400);
    await expect(invoice).toHaveCount(1, { timeout: 200 });
    await invoice.scrollIntoViewIfNeeded({ timeout: 1000 });
  }).toPass();
  await expectAccessible(page);
  await invoice.click();
  // The \s also matches a non-breaking space between number and unit, which a plain space in the
  // pattern would not.
  await expect(page.getByText(/^Returning \d+\sunits\s· ≈\s/)).toBeVisible();
  await expectAccessible(page);

  await page.getByTestId('return-submit').click();
  await page.getByTestId('return-confirm').click();
  await expect(page.getByText(/^Return PR.+ recorded$/)).toBeVisible();
  await expect(page.getByTestId('return-total')).toBeVisible();
  await expect(page.getByText(/60\sunits from/)).toBeVisible();
  await expectAccessible(page);
  await page.goBack();
  await expect(page.getByTestId('expiry-returns-screen')).toBeVisible();
  // Checked only once the screen is back, since any other screen would lack the invoice too.
  await expect(invoice).toHaveCount(0);
  await page.goBack();

  await page.getByTestId('purchasing-returns').click();
  await expect(page.getByTestId('purchase-returns-chart')).toBeVisible();
  await expectAccessible(page);
});
