import type { Page } from '@playwright/test';

import { DEMO_PASSWORD } from '../service/demo/people';

/** Signs in to the demo pharmacy as its staff do. */
export async function signIn(page: Page, username: string): Promise<void> {
  await page.goto('/');
  await page.getByLabel('Username').fill(username);
  await page.getByLabel('Password', { exact: true }).fill(DEMO_PASSWORD);
  await page.getByRole('button', { name: 'Sign in' }).click();
}
