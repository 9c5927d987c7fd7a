/*
 * Replaces the browser's speech with a recorder before the page loads and checks which language
 * each text is spoken in.
 */
import { expect, test } from './journey';

test('a text is read aloud by the best voice of its language', async ({ page }) => {
  await page.addInitScript(() => {
    const said: string[] = [];
    class SpeechSynthesisUtterance {
      lang = '';
      onend = () => undefined;
      constructor(readonly text: string) {}
    }
    const speechSynthesis = {
      // en-US comes first on purpose: taking the first English voice would fail the test.
      getVoices: () => ['en-US', 'hi-IN', 'en-IN'].map((lang) => ({ lang })),
      cancel: () => undefined,
      speak({ lang, text, onend }: SpeechSynthesisUtterance) {
        said.push(`${lang}: ${text}`);
        // Speech ends at once, so the handler must be set before speaking.
        onend();
      },
    };
    // The browser's own property has no setter, so a plain assignment would not replace it.
    Object.defineProperty(window, 'speechSynthesis', { value: speechSynthesis });
    Object.assign(window, { SpeechSynthesisUtterance, said });
  });
  await page.goto('/readAloud.html');
  for (const language of ['English', 'Hindi']) {
    await page.getByRole('button', { name: `Read in ${language}` }).click();
    await expect(page.getByTestId('reading')).toHaveText('Read');
  }
  expect(await page.evaluate('said')).toEqual(['en-IN: Two strips are left.', 'hi-IN: दो पत्ते बचे हैं।']);
});
