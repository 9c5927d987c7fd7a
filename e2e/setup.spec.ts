/*
 * Drives the set-up screens as an owner, and in the last test as a manager, and checks that what
 * is changed there holds where it matters. Several tests make a change in set-up, climb back to
 * the tabs with leaveSetup and go on to the counter through counterOn, so that billing itself
 * proves the change. The steps of a test share one page and build on one another, so their order
 * matters. The helper say waits for a text, which also holds the next step until the app has
 * answered.
 */
import type { Page } from '@playwright/test';

import { counterOn } from './counter';
import { expectAccessible } from './expectAccessible';
import { letServerSayLittle } from './fewWords';
import { expect, test } from './journey';
import { openSetup } from './openSetup';

/**
 * Takes the last match because one text can stand on the page more than once, and Playwright
 * refuses to judge the visibility of a locator that finds several elements.
 */
const say = (page: Page, text: string | RegExp) => expect(page.getByText(text).last()).toBeVisible();

/** A dialog that is still closing would take the step back for itself. */
async function back(page: Page): Promise<void> {
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.goBack();
}

/** Back to the section tabs, from however deep. */
async function leaveSetup(page: Page): Promise<void> {
  const tabs = page.getByRole('tab', { name: 'Billing' });
  // isVisible answers at once and does not wait, so the loop looks, goes one step back and looks
  // again. It has no limit of its own: if the Billing tab never shows, the test runs into its
  // timeout.
  while (!(await tabs.isVisible())) await back(page);
}

test.beforeEach(({ page }) => letServerSayLittle(page));

test('the checklist of a new store leads to all that it still lacks', async ({ page, signIn }) => {
  await signIn('owner');
  await openSetup(page, 'Readiness');
  await page.getByRole('radio', { name: 'Check Nashik' }).click();
  await expect(page.getByRole('heading', { name: 'Go-live checklist · NSK' })).toBeVisible();
  // The count goes down from 4 to 2 by the end of the test: the added location settles one thing
  // and the numbering settles another, though the latter makes 9 formats at once.
  await say(page, '4 things must be set up before Nashik can bill.');
  await expectAccessible(page);

  await page.getByTestId('check-locations').click();
  await say(page, 'Working in Nashik');
  await page.getByTestId('location-add').click();
  await page.getByTestId('location-name').fill('Store');
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /^(Add|Save)/ })
    .click();
  await expect(page.getByTestId('location-Store')).toBeVisible();
  await back(page);

  await page.getByTestId('check-numbering.SalesInvoice').click();
  await page.getByRole('button', { name: 'Number all missing documents · NSK' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Add', exact: true }).click();
  await say(page, '9 numbering formats added for NSK');
  await back(page);
  await say(page, '2 things must be set up before Nashik can bill.');
});

test('a branch gets its address and its GSTIN, and still lacks what the checklist names', async ({
  page,
  signIn,
}) => {
  await signIn('owner');
  await openSetup(page, 'Branches');
  await say(page, '4 branches · 3 ready · 1 needs setup');
  await expectAccessible(page);
  await page.getByTestId('branch-NSK').click();
  await page.getByTestId('branch-address-line1').fill('8 College Road');
  await page.getByTestId('branch-address-city').fill('Nashik');
  await page.getByTestId('branch-address-pin').fill('422005');
  await page.getByTestId('branch-registration').click();
  await page.getByRole('radio', { name: /^27AAKCN4821F1Z/ }).click();
  // The header judges what is typed in the form, before it is saved. The list judges the whole
  // branch, so it still reads Needs setup after saving: an address and a GSTIN are not all that
  // this branch lacks.
  await expect(page.getByTestId('branch-form-header')).toContainText('Ready to bill');
  await expectAccessible(page);
  await page.getByTestId('branch-save').click();
  await say(page, 'Branch saved');
  await expect(page.getByTestId('branch-NSK')).toContainText('Needs setup');
});

test('bills get numbers of the shop’s own', async ({ page, signIn }) => {
  const counter = counterOn(page);
  const dialog = page.getByRole('dialog');
  await signIn('owner');
  await openSetup(page, 'DocumentNumbering');
  await page.getByRole('button', { name: 'Retire Sales invoice numbering' }).first().click();
  // The button in the list behind has a name that starts with Retire too, and names match by part,
  // so the confirming button is looked for inside the dialog.
  await dialog.getByRole('button', { name: 'Retire' }).click();
  await say(page, 'Numbering retired');

  await page.getByTestId('numbering-add').click();
  const prefix = page.getByTestId('numbering-prefix');
  // KOTHRUD/ has 8 characters, a year such as 26-27 has 5, the slash 1 and the number 0001 has 4:
  // 18 in all, over the 16 that are allowed, so Add stays disabled.
  await prefix.fill('KOTHRUD/{FY}/');
  await say(page, /^First number: KOTHRUD\/\d\d-\d\d\/0001 \(18 of\s16 characters\)$/);
  await expect(dialog.getByRole('button', { name: 'Add', exact: true })).toBeDisabled();
  // SI is 2, a branch code of three letters 3, the slashes 2, a short year such as 2627 is 4 and
  // the number 4, which makes 15 and fits.
  await prefix.fill('SI{BRANCH}/{FYSHORT}/');
  // The retired series would go on where it stopped.
  await say(page, /^First number: SI\w+\/\d{4}\/[1-9]\d{3} \(15 of\s16 characters\)$/);
  // One more character still fits the 16, so Add can be pressed. What is refused here is the
  // prefix itself, as one already used for this document this year.
  await prefix.fill('SI{BRANCH}/{FYSHORT}/0');
  await dialog.getByRole('button', { name: 'Add', exact: true }).click();
  await say(
    page,
    /^Prefix .+ is already used for Sales invoice this year\. Include \{BRANCH\} or choose another prefix\.$/,
  );
  await prefix.fill('KTD/');
  await page.getByTestId('numbering-token-{FY}').click();
  await page.getByTestId('numbering-token-/').click();
  await expect(prefix).toHaveValue('KTD/{FY}/');
  await expectAccessible(page);
  await dialog.getByRole('button', { name: 'Add', exact: true }).click();
  await say(page, 'Numbering added');

  await leaveSetup(page);
  await counter.open();
  await counter.add('Paracetamol 650 mg Tablets');
  await counter.pay();
  await counter.save();
  // A prefix not used before starts its own series, so the first bill gets 0001 and does not go on
  // from the retired one.
  await say(page, /^Invoice KTD\/\d\d-\d\d\/0001 saved$/);
});

test('nothing is billed in a closed year, until it is open again', async ({ page, signIn }) => {
  const counter = counterOn(page);
  const dialog = page.getByRole('dialog');
  await signIn('owner');
  await openSetup(page, 'FinancialYears');
  const change = (name: string) => page.getByRole('button', { name }).first().click();
  await change('Close year');
  await say(page, /^This is the current year: every branch stops billing/);
  await dialog.getByRole('button', { name: 'Close year' }).click();
  await say(page, 'Closed: nothing can be dated in it until it is reopened.');
  await leaveSetup(page);
  await counter.open();
  await counter.add('Paracetamol 650 mg Tablets');
  await say(page, /^Financial year \d{4}-\d\d is closed\. No new documents can be dated in\sit\.$/);

  await openSetup(page, 'FinancialYears');
  await change('Reopen year');
  await dialog.getByRole('button', { name: 'Reopen year' }).click();
  await say(page, /reopened$/);
  await leaveSetup(page);
  await counter.open();
  await expect(counter.payButton).toBeVisible();
});

test('a GST rate changes from today on', async ({ page, signIn }) => {
  await signIn('owner');
  await openSetup(page, 'TaxMaster');
  await page.getByTestId('hsn-search').fill('30049099');
  await say(page, 'Matching codes');
  await page.getByTestId('hsn-30049099').click();
  // Used twice with the same entries. The first time the 5% rule is in the way and saving is
  // refused; after that rule has been given an end, the same steps succeed.
  const addRate = async () => {
    await page.getByTestId('rule-add').click();
    await page.getByTestId('rule-rate-pick-18').click();
    await page.getByTestId('rule-from-pick-today').click();
    await page.getByTestId('rule-source').fill('Notification 2/2027');
    await page.getByTestId('rule-verified-by').fill('Sharayu Kelkar');
    await expect(page.getByTestId('rate-rule-form-screen')).toContainText('18% GST from');
    await page.getByTestId('rule-save').click();
  };
  await addRate();
  await say(page, /^Overlaps the rule effective/);
  await expectAccessible(page);
  await back(page);

  await page.getByRole('button', { name: /^Edit 5% GST/ }).click();
  // The end must lie before the day that the app takes as today. That leaves a gap with no rate,
  // which the hero shows, and the new rule from today then overlaps nothing.
  await page.getByTestId('rule-to').fill('2026-12-31');
  await page.getByTestId('rule-save').click();
  await expect(page.getByTestId('hsn-hero')).toContainText('No rate today');
  await addRate();
  await expect(page.getByTestId('hsn-hero')).toContainText('18% GST');
  await expectAccessible(page);
});

test('customers pay as the shop has set up', async ({ page, signIn }) => {
  const counter = counterOn(page);
  const dialog = page.getByRole('dialog');
  await signIn('owner');
  await openSetup(page, 'PaymentMethods');
  await page.getByRole('button', { name: 'Move UPI up' }).click();
  await expect(page.getByTestId('payment-preview')).toContainText(/UPI.*Cash/);
  await page.getByTestId('payment-Card').click();
  await dialog.getByRole('button', { name: 'Turn off' }).click();
  await say(page, 'Card turned off');
  await expectAccessible(page);
  // Card is already off by now, so Cancel just closes the dialog and does not bring it back, as
  // the preview then shows.
  await dialog.getByRole('button', { name: 'Cancel' }).click();
  await expect(page.getByTestId('payment-preview')).not.toContainText('Card');
  await expectAccessible(page);
  await leaveSetup(page);

  await counter.open();
  await counter.add('Paracetamol 650 mg Tablets');
  await counter.payButton.click();
  await expect(counter.payment).toContainText(/UPI.*Cash/);
  await expect(counter.payment).not.toContainText('Card');
});

test('receipts fit the shop’s printer, and one that is turned off is offered no more', async ({
  page,
  signIn,
}) => {
  const counter = counterOn(page);
  const dialog = page.getByRole('dialog');
  await signIn('owner');
  await openSetup(page, 'PrinterProfiles');
  await page.getByTestId('printer-Counter printer').click();
  await page.getByTestId('printer-toggle').click();
  await dialog.getByRole('button', { name: 'Turn off' }).click();
  await say(page, 'Printer turned off');

  await page.getByTestId('printer-add').click();
  await page.getByTestId('printer-preset-option-receipt80').click();
  await page.getByTestId('printer-name').fill('Front till');
  await page.getByTestId('printer-characters').fill('42');
  await expectAccessible(page);
  await page.getByTestId('printer-save').click();
  await expect(page.getByTestId('printer-Front till')).toContainText('80 mm roll · 42 per line');
  await leaveSetup(page);

  await counter.open();
  await counter.add('Paracetamol 650 mg Tablets');
  await counter.pay();
  await counter.save();
  await page.getByRole('button', { name: 'Print/Share' }).click();
  const ownPrinter = dialog.getByText("Front till (this shop's printer)");
  // Waiting for the shop's own printer gives the next check its meaning: in a list not yet filled,
  // the printer that was turned off would be missing anyway.
  await expect(ownPrinter).toBeVisible();
  await expect(dialog.getByText(/^Counter printer/)).toHaveCount(0);
  await ownPrinter.click();
  const receipt = page.getByRole('dialog', { name: 'Share' }).getByRole('textbox');
  const lines = (await receipt.inputValue()).split('\n');
  // The widest line must have exactly 42 characters, the width given to the printer above. A check
  // for at most 42 would also pass for a receipt laid out for a narrower roll.
  expect(Math.max(...lines.map(({ length }) => length))).toBe(42);
});

test('who may only look sees how the business is set up, and can break nothing', async ({ page, signIn }) => {
  await signIn('manager');
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByTestId('setup-item').click();
  await say(page, 'View only. Most changes need an administrator for all branches.');
  await expect(page.getByTestId('setup-health')).toHaveCount(0);
  await expectAccessible(page);

  await page.getByTestId('setup-Branches').click();
  await page.getByTestId('branch-KTD').click();
  // The header proves that the form is there before the Save button is looked for; a count of 0
  // would hold on an empty page too.
  await expect(page.getByTestId('branch-form-header')).toContainText('Ready to bill');
  await expect(page.getByRole('button', { name: 'Save' })).toHaveCount(0);
  await back(page);
  await back(page);

  await page.getByTestId('setup-PaymentMethods').click();
  await expect(page.getByTestId('payment-preview')).toContainText('Cash');
  await expect(page.getByRole('button', { name: /^(Move|Add)/ })).toHaveCount(0);
  await back(page);
  await page.getByTestId('setup-PrinterProfiles').click();
  await expect(page.getByTestId('printer-Counter printer')).toBeVisible();
  await expectAccessible(page);
  await page.getByTestId('printer-Counter printer').click();
  await expect(page.getByTestId('printer-name')).not.toBeEditable();
  await expect(page.getByRole('button', { name: 'Save' })).toHaveCount(0);
});
