import type { Page } from '@playwright/test';

import { DEMO_PASSWORD } from '../service/demo/people';

/** Opens the app and signs in to the demo pharmacy as its staff do. */
export async function signIn(page: Page, username: string): Promise<void> {
  await page.goto('/');
  await signInAgain(page, username);
}

/** Signs in where a session has just ended; the app stays open. */
export async function signInAgain(page: Page, username: string): Promise<void> {
  await page.getByLabel('Username').fill(username);
  await page.getByLabel('Password', { exact: true }).fill(DEMO_PASSWORD);
  await page.getByRole('button', { name: 'Sign in' }).click();
}
