/*
 * Covers the way from a status value through its table to the text on screen: values without an
 * entry fall back to a neutral label, and chips already drawn change their words when the language
 * is switched.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { PaperProvider } from 'react-native-paper';

import { LanguageProvider } from '@/i18n/LanguageProvider';
import { memoryLanguagePreferences } from '@/i18n/languageStore';
import { useLanguage } from '@/i18n/useLanguage';
import { lightTheme } from '@/theme/theme';

import { statusOf, statusTable } from './statusTexts';
import { TableChip } from './TableChip';
import { AppButton } from '../buttons/AppButton';

/**
 * Only Open has a short label, so the two entries show both outcomes of asking for the short form.
 */
const ORDERS = statusTable({
  Open: {
    label: 'common.actions.continue',
    shortLabel: 'common.actions.done',
    tone: 'warning',
    icon: 'timer-sand',
  },
  Closed: { label: 'common.actions.close', tone: 'neutral', variant: 'outline' },
});

// "constructor" is a name that plain objects inherit, so a bare lookup in the table would find
// something that is not a status.
test.each([null, undefined, '', 'Frozen', 'constructor'])(
  'a status that its table does not know, %p, is shown as it came',
  (status) => expect(statusOf(ORDERS, status)).toEqual({ label: status ?? '', tone: 'neutral' }),
);

/**
 * A component of its own, because the hook has to be called below the `LanguageProvider`.
 */
function Hindi() {
  const { setLanguage } = useLanguage();
  return <AppButton title="हिन्दी" onPress={() => setLanguage('hi')} />;
}

test('chips speak the language that is switched on', () => {
  render(
    <LanguageProvider preferences={memoryLanguagePreferences()}>
      <PaperProvider theme={lightTheme}>
        <Hindi />
        <TableChip table={ORDERS} value="Open" short />
        <TableChip table={ORDERS} value="Closed" short />
      </PaperProvider>
    </LanguageProvider>,
  );
  // Open shows its short label, and Closed, which has none, falls back to its full one.
  screen.getByText('Done');
  screen.getByText('Close');
  fireEvent.press(screen.getByText('हिन्दी'));
  screen.getByText('हो गया');
  screen.getByText('वापस जाएँ');
});
