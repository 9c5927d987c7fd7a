import { counterOn } from './counter';
import { expectAccessible } from './expectAccessible';
import { expect, test } from './journey';
import { SHOWCASE } from '../service/demo/showcase';

const rupees = (text = '') => Number(text.replace(/[^\d.]/g, ''));

const COLD_CHAIN = `# Fridge
Keep insulin between 2 °C and 8 °C. Read the thermometer at 9:00 and 21:00.

# Power cut
Move insulin to the cold box within 30 minutes.`;

test("the owner keeps the pharmacy's own rules", async ({ page, signIn }) => {
  const say = (text: string) => expect(page.getByText(text).last()).toBeVisible();
  await signIn('owner');
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByTestId('documents-item').click();
  await expect(page.getByTestId('document-cold-chain')).toBeVisible();
  await expectAccessible(page);

  await page.getByTestId('document-add').click();
  await page.getByTestId('document-title').fill('Insulin');
  await page.getByTestId('document-format-Markdown').click();
  await page.getByTestId('document-content').fill(COLD_CHAIN);
  await say('145 characters of 2,00,000. Headings (#, ##) name the passages.');
  await expectAccessible(page);
  await page.getByTestId('document-save').click();
  await say('Document added. The assistant can search it now.');
  await page.getByText('Power cut').last().click();
  await expect(page.getByTestId('passage-text')).toHaveText(
    'Move insulin to the cold box within 30 minutes.',
  );
  await page.getByRole('button', { name: 'Close' }).click();

  await page.getByTestId('document-edit').click();
  await page.getByTestId('document-title').fill('Cold chain');
  await page.getByTestId('document-save').click();
  await say('Document saved');
  await page.getByTestId('document-edit').click();
  await page.getByTestId('document-content').fill(COLD_CHAIN.replace('30', '20'));
  await page.getByTestId('document-save').click();
  await say('Document saved. Its passages were updated.');
  await expect(page.getByText('Move insulin to the cold box within 20 minutes.')).toBeVisible();
  await expectAccessible(page);

  await page.getByTestId('document-toggle').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Stop searching' }).click();
  await say('The assistant no longer searches it');
  await page.goBack();
  const row = page.getByTestId('documents-screen').getByText('Cold chain', { exact: true });
  await expect(page.getByTestId('document-cold-chain')).toBeVisible();
  await expect(row).toHaveCount(0);
  await page.getByRole('button', { name: 'Not searched' }).click();
  await expect(row).toBeVisible();
  await expect(page.getByTestId('documents-screen')).toContainText('2 passages · revision 2');
});

test('the assistant answers from the records and the documents', async ({ page, signIn }) => {
  test.skip(process.env.EXPO_PUBLIC_ASK_TARVELO !== '1', 'the app was built without the assistant');
  const answer = (index: number) => page.getByTestId(`assistant-answer-${index}`);
  const openAssistant = async () => {
    await page.getByRole('tab', { name: 'More' }).click();
    await page.getByTestId('assistant-item').click();
  };
  const soldToday = async () => rupees(/₹[\d,.]+\d/.exec((await answer(0).textContent()) ?? '')?.[0]);

  await signIn('owner');
  await openAssistant();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Ask: How were sales today?' }).click();
  const before = await soldToday();

  await page.goBack();
  const counter = counterOn(page);
  await counter.open();
  await counter.add(SHOWCASE.everyday);
  const price = rupees((await counter.payButton.textContent())?.split('₹')[1]);
  await counter.pay();
  await counter.save();
  await counter.savedNumber();

  await openAssistant();
  await page.getByRole('button', { name: 'Ask: How were sales today?' }).click();
  expect(await soldToday()).toBeCloseTo(before + price, 2);

  const question = page.getByLabel('Your question');
  await question.fill('How is insulin stored in a power cut?');
  await page.context().setOffline(true);
  await question.press('Enter');
  const asked = page.getByTestId('assistant-exchange-1');
  await expect(asked.getByRole('alert')).toHaveText(/Can't reach the server/);
  await expect(question).toHaveValue('How is insulin stored in a power cut?');
  await expectAccessible(page);
  await page.context().setOffline(false);
  await asked.getByRole('button', { name: 'Ask again' }).click();
  await expect(answer(1)).toHaveText(/^Leave the fridge closed\..* \[S1\]$/);
  await expectAccessible(page);
  await asked.getByRole('button', { name: /^Source S1: Storing cold medicines/ }).click();
  await page.getByRole('button', { name: 'Open document' }).click();
  await expect(page.getByTestId('document-cited')).toHaveText(/Leave the fridge closed/);
  await page.goBack();

  await page.getByRole('button', { name: 'New conversation' }).click();
  await expect(asked).toHaveCount(0);
  await page.getByRole('button', { name: 'Undo' }).click();
  await expect(answer(1)).toBeVisible();
});
