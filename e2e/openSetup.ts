import type { Page } from '@playwright/test';

/** Opens a screen of the business setup by its route. */
export async function openSetup(page: Page, route: string): Promise<void> {
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByTestId('setup-item').click();
  await page.getByTestId(`setup-${route}`).click();
}
