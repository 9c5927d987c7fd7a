/*
 * Checks when the counter offers another product for a line that is short: once a composition is
 * confirmed, or while an approved group holds the other product. Both tests leave a short line on
 * a bill, change the product data on other tabs and come back to the same line to see what is
 * offered now.
 */
import type { Page } from '@playwright/test';

import { counterOn } from './counter';
import { expectAccessible } from './expectAccessible';
import { expect, test } from './journey';
import { SHOWCASE } from '../service/demo/showcase';

const say = (page: Page, text: string | RegExp) => expect(page.getByText(text).last()).toBeVisible();

/** What the counter offers in place of a line that is short. */
const offer = (page: Page) => page.getByRole('button', { name: 'Substitutes available' });

test('a composition that a pharmacist confirms brings other makers of a sold-out medicine to the counter', async ({
  page,
  signIn,
}) => {
  const counter = counterOn(page);
  await signIn('owner');
  await counter.open();
  await counter.add(SHOWCASE.soldOut);
  await say(page, /Not enough stock/);
  // The stock message has shown by now, so the line has been judged: without a confirmed
  // composition there is nothing to offer.
  await expect(offer(page)).toHaveCount(0);

  await page.getByRole('tab', { name: 'Products' }).click();
  await page.getByTestId('product-search').fill(SHOWCASE.soldOut);
  // Rows are picked by the exact name, since a longer name could contain this one.
  await page
    .getByTestId(/^product-p-\d+$/)
    .filter({ has: page.getByText(SHOWCASE.soldOut, { exact: true }) })
    .click();
  await page.getByTestId('product-composition').click();
  await say(page, 'Release type not named');
  await expect(page.getByTestId('composition-proposal-line-0')).toContainText('10 mg');
  await expectAccessible(page);
  await page.getByTestId('composition-proposal-use').click();
  await page.getByTestId('composition-confirm').click();
  // The first try lacks the release type, which the proposal could not name. Its complaint must
  // lie in the visible part of the page, not merely exist somewhere on it.
  await expect(page.getByText('Choose the release type.')).toBeInViewport();
  await page.getByRole('radio', { name: 'Immediate' }).click();
  await expectAccessible(page);
  await page.getByTestId('composition-confirm').click();
  await say(page, 'Composition confirmed');

  await page.goBack();
  await counter.open();
  await offer(page).click();
  const sheet = page.getByRole('dialog', { name: `Instead of ${SHOWCASE.soldOut}` });
  await expect(sheet.getByText('Same composition').first()).toBeVisible();
  // The name must be followed by a bracket, which tells the other makers' products from the
  // sold-out one. The doubled backslash leaves a single one in the pattern.
  await sheet
    .getByRole('button', { name: new RegExp(`^Add ${SHOWCASE.soldOut} \\(`) })
    .first()
    .click();
  // The substitute comes in as a second line. Once the first is removed it moves up, so it is then
  // found as cart-0.
  await expect(page.getByTestId('cart-1')).toBeVisible();
  await page
    .getByTestId('cart-0')
    .getByRole('button', { name: `Remove ${SHOWCASE.soldOut}` })
    .click();
  await expect(page.getByTestId('cart-0')).toContainText(/Loratadine 10\smg Tablets \(.+₹/s);
});

test('a group is offered from its approval until its members change', async ({ page, signIn }) => {
  const counter = counterOn(page);
  const fexofenadine = SHOWCASE.belowMrp;

  async function addMember(name: string): Promise<void> {
    await page.getByTestId('group-add-member').click();
    const picker = page.getByRole('dialog', { name: 'Add a product to the group' });
    await picker.getByTestId('product-picker-search').fill(name);
    await picker.getByText(name, { exact: true }).last().click();
    // Seeing the new member in the form keeps the next step from starting while the picker is
    // still at work.
    await expect(page.getByTestId(/^group-form-member-/).filter({ hasText: name })).toBeVisible();
  }

  /** A tablet has fewer screens above them. */
  async function toTabs(): Promise<void> {
    const more = page.getByRole('tab', { name: 'More' });
    while (!(await more.isVisible())) {
      await page.goBack();
      // isVisible does not wait. Without this pause the loop could ask before the screen has
      // changed and go back once too often.
      await page.waitForTimeout(300);
    }
  }

  await signIn('owner');
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByTestId('substitutes-item').click();
  await say(page, '1 group awaiting approval');
  await expectAccessible(page);
  await page.getByTestId('substitutes-groups').click();
  await page.getByTestId('group-add').click();
  await page.getByTestId('group-name').fill('Allergy');
  await addMember(SHOWCASE.short);
  await addMember(fexofenadine);
  await page.getByTestId('group-save').click();
  await say(page, 'Group created. It needs a pharmacist’s approval.');
  await expectAccessible(page);

  await page.getByTestId('group-approve').click();
  await say(page, /1 warning above: check it first\./);
  await page.getByTestId('group-approve-confirm').click();
  await say(page, 'Group approved');

  await toTabs();
  await counter.open();
  await counter.add(SHOWCASE.short);
  await offer(page).click();
  // Locators search anew at each use, so sheet and offered serve for the second opening of the
  // sheet as well.
  const sheet = page.getByRole('dialog', { name: `Instead of ${SHOWCASE.short}` });
  const offered = sheet.getByText(fexofenadine, { exact: true });
  await expect(offered).toBeVisible();
  await expect(sheet.getByText('Group: Allergy')).toBeVisible();
  await sheet.getByRole('button', { name: 'Close' }).last().click();

  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByTestId('substitutes-item').click();
  await page.getByTestId('substitutes-groups').click();
  await page.getByText('Allergy', { exact: true }).click();
  await page.getByTestId('group-edit').click();
  await addMember(SHOWCASE.soldOut);
  await say(page, /Changing the members sends the group back for approval/);
  await page.getByTestId('group-save').click();
  await say(page, 'Group saved. It needs approval again.');

  await toTabs();
  await counter.open();
  await offer(page).click();
  // This entry shows that the sheet is filled; without that wait, the missing product would not
  // tell that the group has stopped counting.
  await expect(sheet.getByText('Same composition').first()).toBeVisible();
  await expect(offered).toHaveCount(0);
});
