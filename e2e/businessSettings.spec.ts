/*
 * Changes a setting as the owner and then goes back to the counter to see its effect, and checks
 * that a manager can read the settings but not change them. The journeys pass between the counter
 * and the setup screens through openSetup and leaveSetup, while the open bill stays as it was.
 * Both editing journeys look at the counter before the change too, so that the later difference
 * can only come from the setting.
 */
import type { Page } from '@playwright/test';

import { counterOn } from './counter';
import { expectAccessible } from './expectAccessible';
import { expect, test } from './journey';
import { openSetup } from './openSetup';
import { SHOWCASE } from '../service/demo/showcase';

/**
 * Without exact, the name would also match longer ones that contain the word, such as "Save
 * invoice".
 */
const save = (page: Page) => page.getByRole('button', { name: 'Save', exact: true });

/** Back to the section tabs. */
async function leaveSetup(page: Page): Promise<void> {
  // The first step leads from a settings screen to the setup list, the second from the list to the
  // tabs.
  await page.goBack();
  await page.goBack();
}

test('the counter rounds bills as the business decides', async ({ page, signIn }) => {
  const counter = counterOn(page);
  await signIn('owner');
  await counter.open();
  await counter.add(SHOWCASE.twoBatches);
  await page.getByTestId('cart-0-quantity').fill('4');
  // The same four pieces cost ₹52.00 before the change and ₹51.00 after it, so the exact total
  // lies between the two and shows which way it was rounded.
  await expect(counter.payButton).toContainText('₹52.00');

  await openSetup(page, 'BusinessSettings');
  await page.getByTestId('settings-rounding-DownToRupee').click();
  await expect(page.getByText('A bill of ₹123.65 becomes ₹123.00')).toBeVisible();
  await expectAccessible(page);
  await save(page).click();
  await expect(page.getByText('Business settings saved')).toBeVisible();
  await expect(save(page)).toBeDisabled();
  await leaveSetup(page);
  await counter.open();
  // The bill was priced under the old rule. Going to 3 and waiting until ₹52.00 is gone makes sure
  // that the amount for 4 is a new one and not the label left from before.
  await page.getByTestId('cart-0-quantity').fill('3');
  await expect(counter.payButton).not.toContainText('₹52.00');
  await page.getByTestId('cart-0-quantity').fill('4');
  await expect(counter.payButton).toContainText('₹51.00');
});

test('a branch stops sending photos of prescriptions to the AI provider', async ({ page, signIn }) => {
  const counter = counterOn(page);
  const sendPhoto = page.getByRole('button', { name: 'Send photo to AI' });
  await signIn('owner');
  await counter.open();
  await page.getByRole('button', { name: 'Read prescription' }).click();
  await expect(sendPhoto).toBeVisible();
  // The dialog is closed first, since it would lie over the way to the setup screens.
  await page.keyboard.press('Escape');

  await openSetup(page, 'AiSettings');
  // 61 is the first whole number above the range of 0–60. It can be typed, and is refused only
  // when it is saved.
  await page.getByTestId('ai-settings-lead-time').fill('61');
  await save(page).click();
  await expect(page.getByText('Default lead time must be 0–60 days.').first()).toBeVisible();
  await page.getByTestId('ai-settings-lead-time').fill('3');
  // With 3 in the field Save is off again, so the switch below is the only change that gets saved.
  await expect(save(page)).toBeDisabled();
  await page.getByRole('switch', { name: /^Read prescription photos/ }).click();
  await expectAccessible(page);
  await save(page).click();
  await expect(page.getByText('AI settings saved')).toBeVisible();
  await leaveSetup(page);

  await counter.open();
  await page.getByRole('button', { name: 'Read prescription' }).click();
  // Waiting for this button first shows that the dialog is open. The count of 0 would otherwise
  // pass before anything is drawn.
  await expect(page.getByRole('button', { name: 'Choose photo' })).toBeVisible();
  await expect(sendPhoto).toHaveCount(0);
});

test('who may only look at the rules of the business can change none', async ({ page, signIn }) => {
  await signIn('manager');
  await openSetup(page, 'BusinessSettings');
  await expect(page.getByTestId('settings-near-expiry')).toHaveValue('90');
  await expect(page.getByTestId('settings-near-expiry')).not.toBeEditable();
  await expect(page.getByRole('switch', { name: /^Allow credit sales/ })).toBeDisabled();
  await expect(save(page)).toHaveCount(0);
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Open business profile' }).click();
  await expect(page.getByTestId('org-address-view')).toBeVisible();
  await expect(save(page)).toHaveCount(0);
  // Two steps back again, but from one screen deeper: from the profile to the business settings,
  // and then to the setup list.
  await page.goBack();
  await page.goBack();
  await page.getByTestId('setup-AiSettings').click();
  await expect(page.getByTestId('ai-settings-view-only')).toBeVisible();
  await expect(save(page)).toHaveCount(0);
  await expectAccessible(page);
});
