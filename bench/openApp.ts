import type { Page } from '@playwright/test';

import { openPhone } from './openPhone';
import { signIn } from '../e2e/signIn';

/** A phone on which the cashier has signed in. */
export async function openApp(url: string, browserFlags?: string[]): Promise<Page> {
  const app = await openPhone(url, browserFlags);
  await signIn(app, 'cashier');
  await app.getByTestId('tab-Billing').waitFor();
  return app;
}
