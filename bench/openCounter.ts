import type { Page } from '@playwright/test';

import { slowDown } from './openPhone';
import { byId } from './scene';
import type { Product } from '../src/features/catalog/products/product';

/** Opens the counter of the cashier with bills that are still open, the first one on screen. */
export async function openCounter(app: Page, bills: Product[][] = []): Promise<void> {
  await slowDown(app, 1);
  await app.goto('/yardsticks.html');
  await app.evaluate((open) => window.tools.keepBills('cashier', 'kothrud', open), bills);
  await app.goto('/');
  await app.getByTestId('tab-Billing').tap();
  await app.locator(byId(bills.length > 0 ? 'cart-0' : 'billing-add')).waitFor();
  // The price of the bill arrives.
  await app.waitForTimeout(1500);
}
