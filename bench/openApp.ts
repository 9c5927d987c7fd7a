import type { Page } from '@playwright/test';

import { openPhone } from './openPhone';
import { signIn } from '../e2e/signIn';

interface AppOptions {
  as?: string;
  browserFlags?: string[];
}

/** Opens the app on a simulated phone and signs in; as the cashier, unless said otherwise. */
export async function openApp(url: string, { as = 'cashier', browserFlags }: AppOptions = {}): Promise<Page> {
  const app = await openPhone(url, browserFlags);
  await signIn(app, as);
  await app.getByTestId('tab-Billing').waitFor();
  return app;
}
