import type { Page } from '@playwright/test';

import { expect } from './journey';
import { signIn } from './signIn';

/** The counter as a cashier uses it, on a phone and on a tablet. */
export function counterOn(page: Page) {
  const payButton = page.getByRole('button', { name: /^Take payment · ₹/ });
  const payment = page.getByRole('dialog', { name: /^Payment/ });
  const search = page.getByTestId(/^(product-picker|billing)-search$/);

  /** What was read last of a saved invoice: it stays in sight while the next one is sold. */
  let said = '';

  /** A tablet always shows it. */
  async function openSearch(): Promise<void> {
    const onPhone = page.getByTestId('billing-add');
    if (await onPhone.isVisible()) await onPhone.click();
  }

  return {
    payButton,
    payment,
    search,
    openSearch,

    open: () => page.getByRole('tab', { name: 'Billing' }).click(),

    async add(product: string) {
      await openSearch();
      await search.fill(product);
      await page.getByRole('button').filter({ hasText: product }).first().click();
      await expect(page.getByTestId(/^cart-\d+$/).filter({ hasText: product })).toBeVisible();
    },

    async pay() {
      await payButton.click();
      await expect(payment.getByText('Fully paid')).toBeVisible();
    },

    save: () => payment.getByRole('button', { name: 'Save invoice' }).click(),

    /** The running number of the invoice that has just been saved. */
    async savedNumber(): Promise<number> {
      const toast = page.getByText(/^Invoice .+ saved$/).filter({ hasNotText: said });
      await expect(toast).toBeVisible({ timeout: 15_000 });
      said = (await toast.textContent()) ?? '';
      return Number(/(\d+) saved/.exec(said)?.[1]);
    },
  };
}

/** A cashier and the manager, each on a device of their own, have the same medicine on their bills. */
export async function twoCountersWith(product: string, page: Page, elsewhere: Page) {
  const [here, there] = [counterOn(page), counterOn(elsewhere)];
  await signIn(page, 'cashier');
  await signIn(elsewhere, 'manager');
  for (const counter of [here, there]) {
    await counter.open();
    await counter.add(product);
  }
  return { here, there };
}
