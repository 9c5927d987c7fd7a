/*
 * Sells the same medicine several times and hands over the invoice by a different way each time: a
 * printed page, a receipt shared as text and a chat message. Prints are caught in the page and the
 * chat address is answered locally, so neither a printer nor the chat service is needed. A second
 * test makes a sale with the screens in Hindi.
 */
import { CHAT_URL } from '@/api/config';

import { catchPrints } from './catchPrints';
import { counterOn } from './counter';
import { expect, test } from './journey';
import { SHOWCASE } from '../service/demo/showcase';

test('a customer gets the invoice on paper, as a receipt or by chat', async ({ page, context, signIn }) => {
  const counter = counterOn(page);
  await catchPrints(page);
  // Routed on the context, not on the page, because the chat opens in a page of its own.
  await context.route(`${CHAT_URL}/**`, (route) => route.fulfill({ body: 'The chat' }));
  await signIn('cashier');
  await counter.open();

  // Makes a whole sale and returns a pattern for its number that allows leading zeros: 42 gives
  // /0*42, which matches "/00042".
  const sellAndHandOver = async (way: string) => {
    await counter.add(SHOWCASE.everyday);
    await counter.pay();
    await counter.save();
    const number = await counter.savedNumber();
    await page.getByRole('button', { name: 'Print/Share' }).click();
    await page.getByRole('dialog', { name: 'Print in which size?' }).getByText(way).click();
    return new RegExp(`/0*${number}`);
  };

  const invoice = await sellAndHandOver('Full page (A4)');
  const paper = page.frameLocator('[data-testid=printed]').locator('body');
  await expect(paper).toContainText(invoice);
  await expect(paper).toContainText(SHOWCASE.everyday);

  const receipt = await sellAndHandOver('2 inch receipt (58 mm)');
  const card = page.getByRole('dialog', { name: 'Share' });
  await expect(card.getByRole('textbox')).toHaveValue(receipt);
  await card.getByRole('button', { name: 'Close' }).click();

  await page.getByRole('button', { name: 'Add customer' }).click();
  await page.getByRole('button', { name: 'Add new customer' }).click();
  await page.getByLabel('Name', { exact: true }).fill('Baban Wagle');
  await page.getByLabel('Mobile (optional)').fill('98230 11223');
  await page.getByRole('button', { name: 'Add', exact: true }).click();
  // Listening starts before the sale, since a page that opened earlier than the listener would be
  // missed.
  const chat = context.waitForEvent('page');
  const message = await sellAndHandOver('Send on WhatsApp');
  // The number typed as 98230 11223 must lose its space and gain the country code 91.
  await (await chat).waitForURL((url) => url.href.startsWith(`${CHAT_URL}/919823011223?text=`));
  expect(new URL((await chat).url()).searchParams.get('text')).toMatch(message);
});

test('the same sale speaks Hindi', async ({ page, signIn }) => {
  await signIn('cashier');
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByRole('button', { name: 'हिन्दी' }).click();
  await page.getByRole('tab', { name: 'बिलिंग' }).click();
  // The counter helper is used here only for adding; the later buttons are found by their Hindi
  // names.
  await counterOn(page).add(SHOWCASE.everyday);
  await page.getByRole('button', { name: /^पेमेंट लें · ₹/ }).click();
  await page.getByRole('button', { name: 'बिल सेव करें' }).click();
  await page.getByRole('button', { name: 'प्रिंट/शेयर' }).click();
  await page.getByText('3 इंच रसीद (80 mm)').click();
  const card = page.getByRole('dialog', { name: 'शेयर करें' });
  await expect(card.getByRole('textbox')).toHaveValue(new RegExp(SHOWCASE.everyday));
});
