/*
 * Follows one notification from the moment the service raises it, through the live message on the
 * manager's screen, to the inbox, where it counts as unread until everything is marked read.
 */
import { expect, test } from './journey';

test('a manager hears of an adjustment at once and reads it in the inbox', async ({
  page,
  pharmacy,
  signIn,
}) => {
  await signIn('manager');
  const bell = page.getByTestId('notifications-bell').first();
  await expect(bell).toBeVisible();
  const adjustment = { type: 'adjustment.submitted', branchId: 'kothrud', payload: {} };
  // The live connection opens a moment after the screen.
  await expect(async () => {
    // Every retry posts another adjustment, so the inbox may hold several; the last check
    // therefore wants no unread ones left.
    await page.request.post(`${pharmacy.url}/dev/notify`, { data: adjustment });
    await expect(page.getByText('A stock adjustment is waiting for approval')).toBeVisible({ timeout: 500 });
  }).toPass();

  await bell.click();
  await expect(page.getByText('Unread').first()).toBeVisible();
  await page.getByRole('button', { name: 'Mark all read' }).click();
  await expect(page.getByText('Unread')).toHaveCount(0);
});
