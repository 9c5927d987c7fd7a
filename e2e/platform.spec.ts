/*
 * Follows the platform operator through opening a pharmacy, blocking and unblocking one, archiving
 * old records and placing a legal hold. Where the pharmacy's side matters, a second page acts as
 * its owner beside the operator's page, so both sessions are open at once. The helpers at the top
 * and in the middle cover the way in, signing in by hand, reading a message and confirming a
 * retention dialog.
 */
import type { Page } from '@playwright/test';

import { expectAccessible } from './expectAccessible';
import { expect, test } from './journey';
import { DEMO_PASSWORD } from '../service/demo/people';

async function openPlatform(page: Page, tile: 'organizations' | 'retention'): Promise<void> {
  await page.getByRole('tab', { name: 'More' }).click();
  // That page is for the pharmacies' own people.
  await expect(page.getByTestId('retention-item')).toHaveCount(0);
  await page.getByTestId('platform-item').click();
  await page.getByTestId(`platform-${tile}`).click();
}

/**
 * Only presses the button and doesn't wait for a result, so it serves for refused sign-ins as well
 * as for good ones; the caller checks what follows.
 */
async function trySignIn(page: Page, username: string, password: string): Promise<void> {
  await page.getByLabel('Username').fill(username);
  await page.getByLabel('Password', { exact: true }).fill(password);
  await page.getByRole('button', { name: 'Sign in' }).click();
}

/**
 * Takes the last match because the same text can stand on the page more than once. It returns the
 * pending check, so callers must await it.
 */
const say = (page: Page, text: string | RegExp) => expect(page.getByText(text).last()).toBeVisible();

test('a new pharmacy opens, and its owner signs in to it', async ({ page, elsewhere: meera, signIn }) => {
  await signIn('operator');
  await page.getByRole('button', { name: 'Platform' }).click();
  await page.getByTestId('platform-organizations').click();
  const summary = page.getByTestId('customers-summary');
  await expect(summary).toContainText('2 pharmacies · 1 active · 1 blocked');
  await page.getByTestId('platform-org-add').click();
  // The keys double as the ends of the field test ids. The PAN has spaces and small letters, and
  // the username a capital and a trailing space; the form must accept both, and the owner later
  // signs in as plain "meera".
  const typed = {
    legalName: 'Asha Medicals',
    pan: ' aakcf1234b ',
    branchCode: 'main',
    branchName: 'Main',
    stateCode: '27',
    adminUsername: 'Meera ',
    adminDisplayName: 'Meera Joshi',
    adminPassword: 'monsoon-2026',
  };
  for (const [field, text] of Object.entries(typed)) {
    await page.getByTestId(`platform-org-dialog-${field}`).fill(text);
  }
  await expectAccessible(page);
  await page.getByTestId('platform-org-dialog-confirm').click();
  await expect(summary).toContainText('3 pharmacies · 2 active · 1 blocked');

  await meera.goto('/');
  await trySignIn(meera, 'meera', 'monsoon-2026');
  // The password the operator chose works only as far as this form: the owner has to replace it
  // before the Billing tab appears.
  await meera.getByLabel('Current password').fill('monsoon-2026');
  await meera.getByLabel('New password', { exact: true }).fill('her-own-clouds');
  await meera.getByLabel('Repeat new password').fill('her-own-clouds');
  await meera.getByRole('button', { name: 'Save password' }).click();
  await expect(meera.getByRole('tab', { name: 'Billing' })).toBeVisible();
});

test('a pharmacy is blocked while its owner works, and let in again', async ({
  page,
  elsewhere: owner,
  signIn,
}) => {
  // The owner signs in before the block, because the test is about a session that is already
  // running.
  await signIn('owner', owner);
  await signIn('operator');
  await openPlatform(page, 'organizations');
  // The search word isn't the start of the name on the button, so the list has to match on more
  // than that.
  await page.getByTestId('customers-search').fill('VASUDHA');
  await page.getByRole('button', { name: /^Nirogdhara/ }).click();
  await expectAccessible(page);
  await page.getByTestId('customer-block').click();
  await page.getByTestId('customer-block-dialog-confirm').click();
  await expect(page.getByTestId('customer-blocked-banner')).toContainText('Contact Tarvelo');

  // Nothing is pressed on the owner's page between the block and this message: the open session
  // must end by itself. Signing in again is then refused with the reason.
  await say(owner, 'Your session has ended. Sign in again.');
  await trySignIn(owner, 'owner', DEMO_PASSWORD);
  await say(owner, /blocked by the Tarvelo admin. Contact Tarvelo to activate it again.$/);
  await page.getByTestId('customer-unblock').click();
  // Waits for the block button to come back, which shows that the unblocking went through; without
  // it the owner's next sign-in could arrive too early and be refused.
  await expect(page.getByTestId('customer-block')).toBeVisible();
  await trySignIn(owner, 'owner', DEMO_PASSWORD);
  await expect(owner.getByRole('tab', { name: 'Billing' })).toBeVisible();
});

/**
 * The dialogs differ only in the middle of their test id, so "hold" presses
 * retention-hold-dialog-confirm.
 */
const confirm = (page: Page, dialog: string) =>
  page.getByTestId(`retention-${dialog}-dialog-confirm`).click();

test('an old year is archived, deleted where that is allowed, and brought back', async ({ page, signIn }) => {
  await signIn('operator');
  await openPlatform(page, 'retention');
  // Deletion starts switched off and must be turned on before the run, or the run would have
  // nothing it may delete.
  await expect(page.getByTestId('retention-mode')).toContainText('Dry-run only: nothing is deleted');
  await page.getByTestId('retention-policy-deletion').click();
  await confirm(page, 'deletion');
  await say(page, 'Deletion is on for approved runs');

  await page.getByTestId('retention-dry-run').click();
  // The dry run forecasts without removing anything: all 300 summary rows may go, while the 500
  // invoices may only be archived.
  await say(page, 'daily_sales_summary: 300 · would delete 300 · held 0');
  await say(page, 'sales_invoice: 500 (archive only)');
  await expectAccessible(page);
  await page.getByTestId(/^retention-approve-\d/).click();
  await confirm(page, 'approve');
  await page.getByTestId('retention-run-now').click();
  await expect(page.getByTestId('retention-run-card')).toContainText('Completed');
  await expect(page.getByTestId('retention-table-sales_invoice')).toContainText('archived 500 · deleted 0');
  await page.getByTestId('retention-restore').click();
  await confirm(page, 'restore');
  // The 300 deleted summary rows return, with room for up to 99 rows of other tables. The 500
  // invoices were copied to the archive but never deleted, so they count as already there.
  await say(page, /^Restored: 3\d\d rows, 500 already there/);
  await say(page, 'Restore completed');
  await expectAccessible(page);
});

test('what a court asks for is held, and the pharmacy reads why', async ({
  page,
  elsewhere: owner,
  signIn,
}) => {
  await signIn('operator');
  await openPlatform(page, 'retention');
  await page.getByTestId('retention-holds-open').click();
  await page.getByTestId('retention-hold-place').click();
  await page.getByTestId('retention-hold-dialog-tableName').fill('stock_counts');
  await page.getByTestId('retention-hold-dialog-reason').fill('Court case');
  await confirm(page, 'hold');
  // The plural isn't a known table name, so the hold is refused. The dialog stays open with the
  // reason kept, and only the name is typed again.
  await say(page, 'Unknown or not archived table.');
  await page.getByTestId('retention-hold-dialog-tableName').fill('stock_count');
  await confirm(page, 'hold');
  await say(page, 'Hold placed');
  await expectAccessible(page);
  await page.goBack();
  await page.getByTestId('retention-dry-run').click();
  // With the hold in place, all 40 rows move from "would delete" to "held".
  await say(page, 'stock_count: 40 · would delete 0 · held 40');

  await signIn('owner', owner);
  await owner.getByRole('tab', { name: 'More' }).click();
  await owner.getByTestId('retention-item').click();
  await say(owner, '• Court case');
  await expect(owner.getByTestId(/^retention-info-\d/)).toContainText('Dry run · removed 0');
  await expectAccessible(owner);
});
