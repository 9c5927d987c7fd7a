/*
 * Takes a signed-in page from the tab bar to purchasing and resolves only when that screen is
 * visible, so callers can press its tiles straight away.
 */
import type { Page } from '@playwright/test';

import { expect } from './journey';

export async function openPurchasing(page: Page): Promise<void> {
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByRole('button', { name: /^Purchasing/ }).click();
  await expect(page.getByTestId('purchasing-screen')).toBeVisible();
}
