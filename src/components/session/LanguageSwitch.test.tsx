/*
 * Presses Hindi in the language switch and checks both the screen and the stored preference.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { PaperProvider } from 'react-native-paper';

import { LanguageProvider } from '@/i18n/LanguageProvider';
import { memoryLanguagePreferences } from '@/i18n/languageStore';
import { lightTheme } from '@/theme/theme';

import { LanguageSwitch } from './LanguageSwitch';

test('a choice of language holds for the next start', async () => {
  // Held by the test, so that it can ask the store itself what a next start would read.
  const preferences = memoryLanguagePreferences();
  render(
    <LanguageProvider preferences={preferences}>
      <PaperProvider theme={lightTheme}>
        <LanguageSwitch />
      </PaperProvider>
    </LanguageProvider>,
  );
  fireEvent.press(screen.getByTestId('language-switch-hi'));
  // The accessible name joins the field's title and the option's own label.
  expect(screen.getByRole('button', { name: 'Language / भाषा: हिन्दी' })).toBeSelected();
  expect(await preferences.getLanguage()).toBe('hi');
});
