/*
 * Checks that a message holds only its key and values until it is read, so it follows a later
 * change of language.
 */
import { message, messageText } from './message';
import { setCurrentLanguage } from './translate';

// The language outlives a test, and the first one leaves it at Hindi.
afterEach(() => setCurrentLanguage('en'));

test('a message speaks the language in which it is shown, not the one in which it was made', () => {
  const missing = message('common.search.searchIn', { label: 'HSN' });
  expect(messageText(missing)).toBe('Search HSN');
  setCurrentLanguage('hi');
  expect(messageText(missing)).toBe('HSN खोजें');
});

test('ready words stay as they are, and nothing stays nothing', () => {
  expect(messageText('Out of stock')).toBe('Out of stock');
  expect([messageText(''), messageText(null), messageText(undefined)]).toEqual([null, null, null]);
});
