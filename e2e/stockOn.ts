/*
 * Gives a test its hold on the Stock tab: lookUp goes there, searches for a product and opens the
 * first hit, and it ends once the stock figure, the same one handed out as onHand, is visible.
 */
import type { Page } from '@playwright/test';

import { expect } from './journey';

/** The stock of a branch as its keeper finds it. */
export function stockOn(page: Page) {
  const onHand = page.getByTestId('stock-hero');
  return {
    onHand,

    async lookUp(product: string) {
      await page.getByRole('tab', { name: 'Stock' }).click();
      await page.getByRole('button', { name: 'Search product or scan barcode' }).click();
      await page.getByRole('textbox', { name: 'Name or barcode' }).fill(product);
      await page.getByRole('button').filter({ hasText: product }).first().click();
      await expect(onHand).toBeVisible();
    },
  };
}
