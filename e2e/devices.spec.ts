import type { FileChooser, Page } from '@playwright/test';
import { join } from 'node:path';

import { expect, test } from './journey';

const WORKBOOK = join(__dirname, '..', 'service', 'imports', 'medicines.xlsx');

async function pick(page: Page, button: string, file: Parameters<FileChooser['setFiles']>[0]): Promise<void> {
  // The wait is set up before the click and awaited after it, because the chooser opens during the
  // click.
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: button }).click();
  await (await chooser).setFiles(file);
}

const csv = (name: string, ...lines: string[]) => ({
  name,
  mimeType: 'text/csv',
  buffer: Buffer.from(lines.join('\r\n')),
});

async function choose(page: Page, column: string, option: string): Promise<void> {
  // The options of a column exist only once its list is open. They are named by their source,
  // either "fixed" or "from:" and a position counted from 0.
  await page.getByTestId(`import-map-${column}`).click();
  await page.getByTestId(`import-map-${column}-option-${option}`).click();
}

test("a supplier's workbook and CSV file become what an import reads", async ({ page, signIn, pharmacy }) => {
  await signIn('cashier');
  // Waits until the sign-in is complete, since leaving the page earlier could cut it short.
  await page.getByRole('tab', { name: 'Billing' }).waitFor();
  await page.goto('/devices.html');
  const sent = page.getByTestId('sent');

  await pick(page, 'Choose file', WORKBOOK);
  await expect(page.getByTestId('import-file')).toContainText('medicines.xlsx');
  await expect(page.getByTestId('import-unused')).toHaveText('Not imported: Barcode, MRP, Expiry');
  await choose(page, 'hsn', 'fixed');
  await page.getByLabel('HSN for every row').fill('3004');
  // A name with a comma or quotes is wrapped in quotes, and its own quotes are doubled. The line
  // breaks show as spaces because toHaveText evens out white space.
  await expect(sent).toHaveText('name,hsn "Syrup ""Kids"", 60 ml",3004 पैरासिटामोल,3004');

  await pick(page, 'Choose another', csv('list.csv', 'Item,Tax code', '"Dolo, 650",3004', '', 'Crocin,3005'));
  // Position 1 is the second column, "Tax code", so the rows get 3004 and 3005 in place of the
  // fixed value. The empty line between them yields no row.
  await choose(page, 'hsn', 'from:1');
  await expect(sent).toHaveText('name,hsn "Dolo, 650",3004 Crocin,3005');

  const refused = page.getByTestId('form-error');
  // One byte more than 4 × 1024 × 1024, the smallest size that is too large.
  await pick(page, 'Choose another', csv('large.csv', 'x'.repeat(4 * 1024 * 1024 + 1)));
  await expect(refused).toHaveText('The file is larger than 4 MB. Split it into smaller files.');
  // A zero byte does not occur in ordinary text, so the content is refused despite the name and
  // type of a CSV file.
  await pick(page, 'Choose another', csv('photo.csv', '\0'));
  await expect(refused).toHaveText("This isn't a text file. Save the Excel file as CSV first.");
  await pharmacy.close();
  // The same workbook was read at the start, so only the closed server can make it fail now.
  await pick(page, 'Choose another', WORKBOOK);
  await expect(refused).toHaveText("Can't reach the server. Check your connection and try again.");
  // Three refused files have not displaced the last good one.
  await expect(page.getByTestId('import-file')).toContainText('list.csv');
});

test('a text is read aloud by the best voice of its language', async ({ page }) => {
  await page.addInitScript(() => {
    const said: string[] = [];
    class SpeechSynthesisUtterance {
      lang = '';
      onend = () => undefined;
      constructor(readonly text: string) {}
    }
    const speechSynthesis = {
      // en-US comes before en-IN, so taking the first English voice would give the wrong result
      // below.
      getVoices: () => ['en-US', 'hi-IN', 'en-IN'].map((lang) => ({ lang })),
      cancel: () => undefined,
      speak({ lang, text, onend }: SpeechSynthesisUtterance) {
        said.push(`${lang}: ${text}`);
        // The end is reported at once, as no sound is played. Without it the page would wait for
        // the reading to finish.
        onend();
      },
    };
    // The browser defines this property without a setter, so a plain assignment would not replace
    // it.
    Object.defineProperty(window, 'speechSynthesis', { value: speechSynthesis });
    Object.assign(window, { SpeechSynthesisUtterance, said });
  });
  await page.goto('/devices.html');
  for (const language of ['English', 'Hindi']) {
    await page.getByRole('button', { name: `Read in ${language}` }).click();
    await expect(page.getByTestId('reading')).toHaveText('Read');
  }
  // Passed as a string because the name exists only in the page. It is the array that speak
  // filled, in the order of the presses.
  expect(await page.evaluate('said')).toEqual(['en-IN: Two strips are left.', 'hi-IN: दो पत्ते बचे हैं।']);
});
