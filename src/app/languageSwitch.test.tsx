/*
 * Checks that a screen already on show rewrites its date and its message when the language
 * changes, without being mounted again.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { formatDate } from '@/format/dates';
import { LanguageProvider } from '@/i18n/LanguageProvider';
import { memoryLanguagePreferences } from '@/i18n/languageStore';
import { message, messageText, type Message } from '@/i18n/message';
import { useLanguage } from '@/i18n/useLanguage';

/**
 * Receives the raw time and a Message, and words both while rendering; text made beforehand would
 * stay in the first language.
 */
function Receipt({ soldAt, problem }: { soldAt: string; problem: Message }) {
  const { setLanguage } = useLanguage();
  return (
    <Text onPress={() => setLanguage('hi')}>
      {formatDate(soldAt)}, {messageText(problem)}
    </Text>
  );
}

test('dates and messages of an open screen change with the language', () => {
  render(
    <LanguageProvider preferences={memoryLanguagePreferences()}>
      <Receipt soldAt="2026-08-15T10:00:00Z" problem={message('common.form.noMatches')} />
    </LanguageProvider>,
  );
  // Finding the English text first proves the starting language; the press then switches it.
  fireEvent.press(screen.getByText('15 Aug 2026, No matches'));
  expect(screen.getByText('15 अग॰ 2026, कुछ नहीं मिला')).toBeOnTheScreen();
});
