import type { Page } from '@playwright/test';

import { expect } from './journey';

/** Opens the account of the customer who owes the most. */
export async function openDebtor(page: Page): Promise<void> {
  await page.getByTestId('tab-More').click();
  await page.getByTestId('customers-item').click();
  await page.getByRole('button', { name: 'Who owes money' }).click();
  await page
    .getByTestId(/^receivable-/)
    .first()
    .click();
  await expect(page.getByTestId('customer-balance')).toHaveText(/₹/);
}
