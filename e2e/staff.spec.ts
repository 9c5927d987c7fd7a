/*
 * Checks that what an owner decides about roles, discount limits and accounts takes hold for the
 * staff concerned. Each test has two pages side by side: page is the owner's, and elsewhere is the
 * device of the other person, renamed to suit the test. The owner's change is made on one and its
 * effect is awaited on the other, so a step on one page often has to be seen through before the
 * other goes on.
 */
import type { Page } from '@playwright/test';

import { counterOn } from './counter';
import { expectAccessible } from './expectAccessible';
import { expect, test } from './journey';
import { openSetup } from './openSetup';
import { SHOWCASE } from '../service/demo/showcase';

/**
 * Types into a sign-in form that is already open and does not wait for the answer, so that a
 * password that is refused can be tried too.
 */
async function trySignIn(page: Page, password: string): Promise<void> {
  await page.getByLabel('Username').fill('cashier');
  await page.getByLabel('Password', { exact: true }).fill(password);
  await page.getByRole('button', { name: 'Sign in' }).click();
}

const say = (page: Page, text: string | RegExp) => expect(page.getByText(text).last()).toBeVisible();

test('the owner makes a role for a trainee and gives her only that', async ({
  page,
  elsewhere: trainee,
  signIn,
}) => {
  await signIn('owner');
  await openSetup(page, 'Roles');
  await expectAccessible(page);
  await page.getByTestId('role-add').click();
  await say(page, 'Enter a name to continue');
  await page.getByTestId('role-name').fill('Trainee');
  await say(page, 'Turn on at least one permission to continue');
  for (const code of ['catalog.view', 'sales.view', 'sales.create']) {
    await page.getByTestId(`perm-${code}`).click();
  }
  await say(page, '3 of 39 permissions on');
  await expectAccessible(page);
  await page.getByTestId('role-save').click();
  await say(page, 'Trainee added');
  await expect(page.getByTestId('role-Trainee')).toContainText('No discount without approval');

  await page.goBack();
  await page.getByTestId('setup-Users').click();
  await expectAccessible(page);
  await page.getByTestId('user-cashier').click();
  await page.getByTestId('user-edit-roles').click();
  // Rows are counted from 0. The second role is taken away and the first is turned into Trainee,
  // so the old rights don't stay beside the new ones.
  await page.getByTestId('edit-roles-remove-1').click();
  await page.getByTestId('edit-roles-role-0').click();
  await page.getByRole('radio', { name: /^Trainee/ }).click();
  await expectAccessible(page);
  await page.getByTestId('edit-roles-save').click();
  await say(page, 'Roles saved');
  await expect(page.getByTestId('user-role')).toHaveText(/Trainee\s· KTD/);

  await signIn('cashier', trainee);
  await expect(trainee.getByRole('tab', { name: 'Billing' })).toBeVisible();
  await trainee.getByRole('tab', { name: 'More' }).click();
  await expect(trainee.getByTestId('customers-item')).toHaveCount(0);
});

test('a cashier gives as much off as the owner allows', async ({ page, elsewhere: cashier, signIn }) => {
  const counter = counterOn(cashier);
  await signIn('cashier', cashier);
  await counter.open();
  await counter.add(SHOWCASE.everyday);
  await cashier.getByTestId('cart-0-options').click();
  // 10 is above the limit of 5 and is refused. The owner then raises the limit to 10, and the same
  // 10 passes without being typed again, since a discount equal to the limit is allowed.
  await cashier.getByTestId('cart-0-discount').fill('10');
  await say(cashier, /^10% is above your discount limit of\s5%\. Ask someone /);

  await signIn('owner');
  await openSetup(page, 'Roles');
  await page.getByTestId('role-cashier').click();
  await page.getByTestId('role-discount').fill('10');
  await page.getByTestId('role-save').click();
  await expect(page.getByTestId('role-cashier')).toContainText('Up to 10%');
  await cashier.getByRole('link', { name: 'Fix the discount marked on the bill' }).click();
  await expect(counter.payButton).toHaveAccessibleName('Take payment · ₹19.00');
});

test('somebody who is locked out gets a new password and chooses her own', async ({
  page,
  elsewhere: cashier,
  signIn,
}) => {
  await cashier.goto('/');
  for (let tries = 0; tries < 5; tries++) {
    await trySignIn(cashier, `guess number ${tries}`);
    // The next try waits until the button can be pressed again, so that the five wrong passwords
    // are sent one after the other.
    await expect(cashier.getByRole('button', { name: 'Sign in' })).toBeEnabled();
  }

  await signIn('owner');
  await openSetup(page, 'Users');
  await expect(page.getByTestId('user-cashier')).toContainText('Locked out');
  await page.getByTestId('user-cashier').click();
  await page.getByTestId('user-unlock').click();
  await page.getByTestId('user-reset-input').fill('monsoon-2026');
  await expectAccessible(page);
  await page.getByTestId('user-reset-dialog-confirm').click();
  await say(page, 'Password reset. Give them the temporary password in person.');
  await expectAccessible(page);

  await cashier.reload();
  await trySignIn(cashier, 'monsoon-2026');
  await expect(cashier.getByLabel('New password', { exact: true })).toBeVisible();
});

test('somebody who leaves is signed out while still at work', async ({ page, elsewhere: keeper, signIn }) => {
  await signIn('stock', keeper);
  // The keeper must be in before the owner goes on, or there would be no session to end.
  await expect(keeper.getByRole('tab', { name: 'More' })).toBeVisible();

  await signIn('owner');
  await openSetup(page, 'Users');
  await page.getByTestId('user-stock').click();
  await page.getByTestId('user-deactivate').click();
  await expectAccessible(page);
  await page.getByRole('dialog').getByRole('button', { name: 'Deactivate' }).click();
  await say(page, 'This account is deactivated');

  // Nobody touches the keeper's page in the meantime: the end of the session has to reach it by
  // itself.
  await say(keeper, 'Your session has ended. Sign in again.');
  await signIn('stock', keeper);
  // The answer is worded as for a wrong password and does not tell that the account is
  // deactivated.
  await say(keeper, 'Username or password is incorrect.');
});
