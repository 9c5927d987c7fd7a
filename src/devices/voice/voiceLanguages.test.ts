/*
 * Checks how language tags are written, named and offered, and how agreement to being recorded is
 * remembered per language. The interface language is shared state, so the test that switches it to
 * Hindi sets it back to English at the end.
 */
import { setCurrentLanguage } from '@/i18n/translate';
import { writeSecret } from '@/platform/secureStore';

import {
  languageName,
  languageOptions,
  normalizeTag,
  SERVER_LANGUAGES,
  serverLanguage,
} from './voiceLanguages';
import { voicePreferences } from './voicePreferences';

test.each([
  [' en_in ', 'en-IN', 'en'],
  ['EN', 'en', 'en'],
  ['pa-GURU-in', 'pa-Guru-IN', 'pa'],
  ['', '', 'en'],
  [undefined, '', 'en'],
])('the tag %p is written %p and goes to the server as %p', (tag, normalized, code) => {
  expect(normalizeTag(tag)).toBe(normalized);
  expect(serverLanguage(tag ?? '')).toBe(code);
});

test('three languages come first, then every other Indian one that is understood', () => {
  const tags = (options: ReturnType<typeof languageOptions>) => options.map(({ tag }) => tag);
  expect(tags(languageOptions())).toEqual(['en-IN', 'hi-IN', 'mr-IN']);
  // Of the 17 known tags, three aren't on the server, which leaves 14. The pinned ones are among
  // them and are listed once.
  expect(tags(languageOptions({ online: SERVER_LANGUAGES }))).toHaveLength(14);

  const options = languageOptions({
    installed: ['hi_in'],
    supported: ['en-US', 'bho-IN'],
    online: ['ta-IN'],
  });
  // "en-US" is dropped because only tags ending in "-IN" are added, and "hi_in" merges with the
  // pinned "hi-IN", marking it as offline.
  expect(tags(options)).toEqual(['en-IN', 'hi-IN', 'mr-IN', 'bho-IN', 'ta-IN']);
  expect(options.filter(({ offline }) => offline)).toMatchObject([{ tag: 'hi-IN' }]);
  expect(options.filter(({ searchable }) => !searchable)).toMatchObject([
    { name: 'bho-IN', native: null },
    { name: 'Tamil', native: 'தமிழ்' },
  ]);

  // The options were built in English, but name is a getter and translates when it is read.
  setCurrentLanguage('hi');
  expect(options[1]).toMatchObject({ name: 'हिन्दी', native: 'हिन्दी' });
  expect(languageName('mr-IN')).toBe('मराठी');
  setCurrentLanguage('en');
});

test('the device remembers in which languages the user has agreed to be recorded', async () => {
  await voicePreferences.setOnlineNoticeShown('hi-IN');
  await voicePreferences.setOnlineNoticeShown('en-IN');
  expect(await voicePreferences.onlineNoticeShown('hi-IN')).toBe(true);
  expect(await voicePreferences.onlineNoticeShown('mr-IN')).toBe(false);
  await writeSecret('com.tarvelo.mobile.voice-online-notice', 'not a list');
  expect(await voicePreferences.onlineNoticeShown('hi-IN')).toBe(false);
});
