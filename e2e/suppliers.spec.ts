/*
 * Drives the suppliers screens in a real browser. The first test adds a supplier, reads the agreed
 * credit days back from its profile and, on wide screens, checks that unsaved notes survive a
 * stray click and a resize. The second has two signed-in devices edit the same supplier, so that a
 * stale save has to be repeated and ends up holding both people's changes.
 */
import type { Page } from '@playwright/test';

import { expectAccessible } from './expectAccessible';
import { expect, test } from './journey';

async function openSuppliers(page: Page): Promise<void> {
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByTestId('suppliers-item').click();
  // Waiting for a known supplier shows that the list has loaded before a test goes on.
  await expect(page.getByRole('button', { name: /^Sahyog/ })).toBeVisible();
}

test('a new supplier is added, and its page shows what was agreed', async ({ page, signIn, viewport }) => {
  await signIn('owner');
  await openSuppliers(page);
  await expectAccessible(page);
  await page.getByTestId('supplier-add').click();
  await page.getByLabel('Name', { exact: true }).fill('Velmora Agencies');
  // The first two digits of a GSTIN are the state code; 24 is Gujarat, which the form is to show
  // without being asked.
  await page.getByLabel('GSTIN', { exact: true }).fill('24ABCPX1234K1ZN');
  await expect(page.getByText('State: Gujarat')).toBeVisible();
  await page.getByRole('radio', { name: '30 days' }).click();
  await expectAccessible(page);
  await page.getByTestId('supplier-save').click();
  await expect(page.getByText('Supplier added')).toBeVisible();

  // Below 800 pixels the new supplier has to be opened from the list; on wider screens its profile
  // is expected without a click. An unset viewport counts as width 0, so as a phone.
  const isPhone = (viewport?.width ?? 0) < 800;
  if (isPhone) await page.getByRole('button', { name: /^Velmora/ }).click();
  await expect(page.getByTestId('supplier-profile')).toContainText('30 days credit');
  await expectAccessible(page);
  if (isPhone) return;

  await page.getByTestId('supplier-edit').click();
  const notes = page.getByLabel('Notes (optional)');
  await notes.fill('Rings twice');
  const konkan = page.getByRole('button', { name: /^Konkan/ });
  await konkan.click();
  await expect(page.getByRole('heading', { name: 'Discard changes?' })).toBeVisible();
  await page.getByRole('button', { name: 'Keep editing' }).click();
  // 700 is under the 800 limit, so the list gives way to the form; the typed note must outlive
  // both changes of layout.
  await page.setViewportSize({ width: 700, height: 1000 });
  await expect(konkan).toBeHidden();
  await expect(notes).toBeVisible();
  await page.setViewportSize({ width: 1280, height: 800 });
  await expect(konkan).toBeVisible();
  await expect(notes).toHaveValue('Rings twice');
});

test('an edit is not lost by a slip, and goes together with what a colleague has saved meanwhile', async ({
  page,
  elsewhere: colleague,
  signIn,
  browser,
}) => {
  await signIn('owner');
  await openSuppliers(page);
  await page.getByRole('button', { name: /^Matoshree/ }).click();
  await page.getByTestId('supplier-edit').click();
  const notes = page.getByLabel('Notes (optional)');
  await notes.fill('Rings twice');
  // The browser asks before it loads the page again.
  page.once('dialog', (question) => void question.dismiss());
  await page.evaluate(() => location.reload());
  await expect(notes).toHaveValue('Rings twice');

  await signIn('manager', colleague);
  await openSuppliers(colleague);
  await colleague.getByRole('button', { name: /^Matoshree/ }).click();
  await colleague.getByTestId('supplier-edit').click();
  await colleague.getByRole('radio', { name: '45 days' }).click();
  await colleague.getByTestId('supplier-save').click();
  await expect(colleague.getByTestId('supplier-profile')).toContainText('45 days credit');

  // This form was opened before the colleague saved 45 days, so the first save only brings the
  // alert. The second goes through, and the profile shows both the 45 days and the note.
  await page.getByTestId('supplier-save').click();
  await expect(page.getByRole('alert')).toContainText('A newer version was saved meanwhile.');
  await page.getByTestId('supplier-save').click();
  await expect(page.getByTestId('supplier-profile')).toContainText('45 days credit');
  await expect(page.getByText('Rings twice')).toBeVisible();
});
