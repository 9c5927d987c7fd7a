import type { Page } from '@playwright/test';

import { openPhone } from './openPhone';
import { DEMO_PASSWORD } from '../service/demo';

/** A phone on which the cashier has signed in. */
export async function openApp(url: string, browserFlags?: string[]): Promise<Page> {
  const app = await openPhone(url, browserFlags);
  await app.goto('/');
  await app.getByLabel('Username').fill('cashier');
  await app.getByLabel('Password', { exact: true }).fill(DEMO_PASSWORD);
  await app.getByRole('button', { name: 'Sign in' }).click();
  await app.getByTestId('tab-Billing').waitFor();
  return app;
}
