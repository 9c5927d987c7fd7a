/*
 * Adds, edits and retires documents, and asks the assistant questions whose answers depend on
 * sales and on documents. openTool leads from the tabs to either tool, so a journey has to be back
 * at the tabs before it calls it again. The assistant's journeys run only if the app was built
 * with it, and they read its first answer on the screen, the one numbered 0.
 */
import type { Page } from '@playwright/test';

import { counterOn } from './counter';
import { expectAccessible } from './expectAccessible';
import { expect, test } from './journey';
import { SHOWCASE } from '../service/demo/showcase';

/**
 * Keeps digits and points only: "₹1,240.50" becomes 1240.5. An absent text counts as 0.
 */
const rupees = (text = '') => Number(text.replace(/[^\d.]/g, ''));

/**
 * Two headings make two passages, the number that the list shows at the end of the first journey.
 */
const COLD_CHAIN = `# Fridge
Keep insulin between 2 °C and 8 °C. Read the thermometer at 9:00 and 21:00.

# Power cut
Move insulin to the cold box within 30 minutes.`;

/**
 * Takes the last match, because an earlier message or other text on the page can contain the same
 * words.
 */
const say = (page: Page, text: string) => expect(page.getByText(text).last()).toBeVisible();

async function openTool(page: Page, tool: 'documents' | 'assistant'): Promise<void> {
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByTestId(`${tool}-item`).click();
}

test("the owner adds the pharmacy's own rule, and later mends it", async ({ page, signIn }) => {
  await signIn('owner');
  await openTool(page, 'documents');
  await page.getByTestId('document-add').click();
  await page.getByTestId('document-title').fill('Insulin');
  await page.getByTestId('document-format-Markdown').click();
  await page.getByTestId('document-content').fill(COLD_CHAIN);
  // The four lines of text have 8, 75, 11 and 47 characters, and with the 4 line breaks that makes
  // 145.
  await say(page, '145 characters of 2,00,000. Headings (#, ##) name the passages.');
  await expectAccessible(page);
  await page.getByTestId('document-save').click();
  await say(page, 'Document added. The assistant can search it now.');

  await page.getByTestId('document-edit').click();
  // Only the title changes here, and the message says nothing of passages. The next edit changes
  // the content and gets the longer message.
  await page.getByTestId('document-title').fill('Cold chain');
  await page.getByTestId('document-save').click();
  await say(page, 'Document saved');
  await page.getByTestId('document-edit').click();
  // Replaces the first "30" in the text, which is the one in "30 minutes".
  await page.getByTestId('document-content').fill(COLD_CHAIN.replace('30', '20'));
  await page.getByTestId('document-save').click();
  await say(page, 'Document saved. Its passages were updated.');
  await expect(page.getByText('Move insulin to the cold box within 20 minutes.')).toBeVisible();
  await page.goBack();
  await expect(page.getByTestId('documents-screen')).toContainText('2 passages · revision 2');
});

test('a document whose time is over is searched no more', async ({ page, signIn }) => {
  await signIn('owner');
  await openTool(page, 'documents');
  const row = page.getByTestId('document-cash');
  await row.click();
  await expectAccessible(page);
  // On a wide screen the list stays beside the open document. This has to be asked before the
  // document is switched off, because its row then leaves the list and would look hidden on any
  // screen.
  const isBeside = await row.isVisible();
  await page.getByTestId('document-toggle').click();
  await page.getByTestId('document-toggle-confirm').click();
  await say(page, 'The assistant no longer searches it');
  if (!isBeside) await page.goBack();
  await expect(row).toHaveCount(0);
  // The row is gone from the first list but not deleted: the filter for inactive documents still
  // finds it.
  await page.getByTestId('documents-filter-inactive').click();
  await expect(row).toContainText('Not searched');
  await expectAccessible(page);
});

test.describe('the assistant', () => {
  // Skips the whole group. The variable must have the same value here as when the app was built.
  test.skip(process.env.EXPO_PUBLIC_ASK_TARVELO !== '1', 'The app was built without it.');

  test('counts a bill as soon as it is saved', async ({ page, signIn }) => {
    const askForSales = async () => {
      await openTool(page, 'assistant');
      await page.getByRole('button', { name: 'Ask: How were sales today?' }).click();
      const answer = await page.getByTestId('assistant-answer-0').textContent();
      // The match has to end in a digit, so the full stop of a sentence is left out: "₹1,240.50."
      // gives "₹1,240.50". A second point would turn the number into NaN.
      return rupees(/₹[\d,.]+\d/.exec(answer ?? '')?.[0]);
    };
    await signIn('owner');
    // Other sales may already count for today, so the journey compares the difference and not a
    // fixed total.
    const before = await askForSales();

    await page.goBack();
    const counter = counterOn(page);
    await counter.open();
    await counter.add(SHOWCASE.everyday);
    // The price is read while the bill is still open, since saving it starts a new one. "Take
    // payment · ₹52.00" is split at the sign and gives 52.
    const price = rupees((await counter.payButton.textContent())?.split('₹')[1]);
    await counter.pay();
    await counter.save();
    await counter.savedNumber();
    // The sum is compared to two decimals, because adding fractions in binary can leave a tiny
    // remainder.
    expect(await askForSales()).toBeCloseTo(before + price, 2);
  });

  test('cites the document that it answers from, also when it is asked again', async ({ page, signIn }) => {
    await signIn('owner');
    await openTool(page, 'assistant');
    await expectAccessible(page);
    const question = page.getByLabel('Your question');
    const exchange = page.getByTestId('assistant-exchange-0');
    await question.fill('How is insulin stored in a power cut?');
    // The connection is cut only after the screen has loaded, so that asking the question is what
    // fails.
    await page.context().setOffline(true);
    await question.press('Enter');
    await expect(exchange.getByRole('alert')).toHaveText(/Can't reach the server/);
    // The question stays in the field, so a failure costs nobody their typing.
    await expect(question).toHaveValue('How is insulin stored in a power cut?');

    await page.context().setOffline(false);
    await exchange.getByRole('button', { name: 'Ask again' }).click();
    // The retry fills the same exchange, so the answer has number 0. It must begin with the
    // document's advice and end with the mark of its source.
    await expect(page.getByTestId('assistant-answer-0')).toHaveText(/^Leave the fridge closed\..*\s\[S1\]$/);
    await expectAccessible(page);
    await exchange.getByRole('button', { name: /^Source S1: Storing cold medicines/ }).click();
    await page.getByRole('button', { name: 'Open document' }).click();
    await expect(page.getByTestId('document-cited')).toHaveText(/Leave the fridge closed/);
    // Back from the document to the conversation, which has to be still there for the next step to
    // clear it.
    await page.goBack();

    await page.getByRole('button', { name: 'New conversation' }).click();
    await expect(exchange).toHaveCount(0);
    // Clearing takes effect at once and asks nothing first, so the way back is Undo, which has to
    // restore the exchange.
    await page.getByRole('button', { name: 'Undo' }).click();
    await expect(exchange).toBeVisible();
  });
});
