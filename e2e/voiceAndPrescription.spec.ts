/*
 * Checks how spoken orders and prescription photos become lines of a bill. Each test plants the
 * text that the next recording or photo is to yield, then goes through the real buttons and
 * compares the proposed lines with the catalog's medicines. What is heard or read is only a
 * proposal: lines are chosen or ticked before they reach the cart, and unknown medicines stay out.
 * The photo tests cover a server that can't read yet, planted text, and the AI route that needs
 * consent.
 */
import type { Page } from '@playwright/test';

import { counterOn } from './counter';
import { expectAccessible } from './expectAccessible';
import { expect, test } from './journey';
import { barcodePicture } from '../service/catalog/barcodePictures';
import { SHOWCASE } from '../service/demo/showcase';
import type { Readings } from '../service/readings/readings';

/**
 * One line for each case: a dose pattern with days, a dose abbreviation with a week, and a name
 * that the catalog doesn't have.
 */
const PRESCRIPTION = `Dr. Anagha Sohoni
Reg. No: MMC-48213
Patient: Baban Wagle
Tab. Paracetamol 650 mg 1-0-1 x 5 days
Cap. Amoxicillin 500 mg TDS for 1 week
Tab. Nosuchamol 10 mg`;

/** Lets the next recording or photo say something. */
async function letSay(page: Page, kind: keyof Readings, text: string): Promise<void> {
  // The text is planted on the server, so it has to be sent before the recording or photo that
  // uses it. The kind decides which sort of reading gives the answer.
  await page.request.post('/dev/readings', { data: { kind, text } });
}

/** Speaks for the first time on this device. */
async function speak(page: Page): Promise<void> {
  // Allow and Continue are expected only on first use, so a second call on the same page would
  // wait for buttons that may not come.
  await page.getByRole('button', { name: 'Allow' }).click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByText(/^Listening/)).toBeVisible();
  await page.getByRole('button', { name: 'Done' }).click();
}

test('a cashier takes a whole order by voice and checks it line by line', async ({ page, signIn }) => {
  const counter = counterOn(page);
  const heard = (line: number) => page.getByTestId(`voice-line-${line}`);
  await signIn('cashier');
  await counter.open();
  await letSay(
    page,
    'speech',
    'paracetamol 650 tablet do patta, levocetirizine 4 tablet, amoxicillin 500 ek strip aur nosuchamol',
  );
  await page.getByRole('button', { name: 'Voice order' }).click();
  await speak(page);

  await heard(0).getByText(SHOWCASE.everyday, { exact: true }).click();
  // "do patta" is Hindi for two strips, hence 2.
  await expect(heard(0).getByRole('textbox', { name: 'Quantity' })).toHaveValue('2');
  await heard(1).getByText(SHOWCASE.lastStrip, { exact: true }).click();
  // Four were spoken; one more by hand makes the 5 that the cart must show.
  await heard(1).getByRole('button', { name: 'Increase Quantity' }).click();
  await heard(2).getByText(SHOWCASE.prescription, { exact: true }).click();
  // The signed-in user is a cashier, so the prescription medicine is recognised but can't be
  // added.
  await expect(heard(2)).toContainText('Only a pharmacist can add this line from voice.');
  await expect(heard(3)).toContainText('Nothing in your catalog matches “nosuchamol”.');
  await heard(3).scrollIntoViewIfNeeded();
  await expectAccessible(page);
  // Four lines were heard, but only the first two can be added.
  await page.getByRole('button', { name: 'Add 2 lines' }).click();

  await expect(page.getByTestId('cart-0')).toContainText('By voice');
  await expect(page.getByTestId('cart-0-quantity')).toHaveValue('2');
  await expect(page.getByTestId('cart-1')).toContainText(SHOWCASE.lastStrip);
  await expect(page.getByTestId('cart-1-quantity')).toHaveValue('5');
  await counter.pay();
});

test('a name spoken in Hindi finds its medicine', async ({ page, signIn }) => {
  const counter = counterOn(page);
  await signIn('cashier');
  await counter.open();
  await counter.openSearch();
  await letSay(page, 'speech', 'पैरासिटामोल ६५०।');
  await page.getByRole('button', { name: 'Search by voice' }).click();
  await speak(page);
  // The planted speech ends in a danda, the Hindi full stop, which must not reach the search box;
  // the Devanagari digits stay.
  await expect(counter.search).toHaveValue('पैरासिटामोल ६५०');
  await page.getByRole('button').filter({ hasText: SHOWCASE.everyday }).first().click();
  await expect(page.getByTestId('cart-0')).toContainText(SHOWCASE.everyday);
});

test('the photo of a prescription fills in the bill, once the server can read', async ({ page, signIn }) => {
  const counter = counterOn(page);
  const medicine = (line: number) => page.getByTestId(`rx-line-${line}`);
  const choosePhoto = async () => {
    // The wait starts before the click and is awaited afterwards; otherwise the file chooser could
    // open unnoticed.
    const files = page.waitForEvent('filechooser');
    await page.getByRole('button', { name: 'Choose photo' }).click();
    // Any valid image will do: the medicines come from the planted text, not from this barcode.
    const buffer = await barcodePicture('2994510210005');
    await (await files).setFiles({ name: 'prescription.png', mimeType: 'image/png', buffer });
  };
  await signIn('owner');
  await counter.open();
  await page.getByRole('button', { name: 'Read prescription' }).click();
  await choosePhoto();
  await expect(
    page.getByText(/^Reading prescription photos is not set up on this server\syet/),
  ).toBeVisible();

  await letSay(page, 'prescription', PRESCRIPTION);
  await page.getByRole('button', { name: 'Start again' }).click();
  await choosePhoto();
  await page.getByRole('button', { name: 'Use details' }).click();
  // 1-0-1 for 5 days is 10 tablets, which the field is to show as 1.
  await expect(medicine(0).getByRole('textbox', { name: 'Quantity' })).toHaveValue('1');
  await medicine(0).getByRole('checkbox', { name: 'Add this line' }).click();
  // TDS is three times a day: 3 × 7 days is 21.
  await expect(medicine(1).getByRole('textbox', { name: 'Quantity' })).toHaveValue('21');
  await medicine(1).getByRole('checkbox', { name: 'Confirm and add this line' }).click();
  await expect(medicine(2)).toContainText('It is not added.');
  await page.getByRole('button', { name: 'Add 2 lines' }).click();

  await expect(page.getByTestId('cart-1')).toContainText(SHOWCASE.prescription);
  await expect(page.getByTestId('cart-1')).toContainText('From prescription');
  // The title "Dr." is left off the name on the bill.
  await expect(page.getByLabel('Doctor', { exact: true })).toHaveValue('Anagha Sohoni');
  await expect(page.getByLabel('Patient')).toHaveValue('Baban Wagle');
  await counter.pay();
});

test('an AI provider reads a photo only when the patient agrees', async ({ page, signIn }) => {
  // This kind differs from the one in the test above and leads to the AI route.
  await letSay(page, 'prescriptionPhoto', PRESCRIPTION);
  await signIn('owner');
  await counterOn(page).open();
  await page.getByRole('button', { name: 'Read prescription' }).click();
  const send = page.getByRole('button', { name: 'Send photo to AI' });
  // The button stays disabled until the consent box is ticked.
  await expect(send).toBeDisabled();
  await page.getByRole('checkbox', { name: 'The patient agrees to send this prescription photo' }).click();
  await send.click();
  await page.getByRole('button', { name: 'Take photo' }).click();
  await expect(page.getByText(/^Read by AI from the photo/)).toBeVisible();
  await expect(page.getByTestId('rx-line-0')).toContainText(SHOWCASE.everyday);
});
