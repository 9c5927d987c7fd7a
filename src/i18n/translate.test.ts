/*
 * Checks how a key becomes text: the plural form is chosen first, then the language falls back to
 * English, the default and finally the key, and only then are placeholders filled. The tests call
 * translate with a fixed language, except the last, which goes through the shared current
 * language.
 */
import {
  getLanguage,
  hasKey,
  pluralCategory,
  setCurrentLanguage,
  t,
  translate,
  type TextKey,
  type TextOptions,
} from './translate';

it.each([
  [0, 'other', 'one'],
  [0.5, 'other', 'one'],
  [1, 'one', 'one'],
  [-1, 'one', 'one'],
  [1.5, 'other', 'other'],
  [2, 'other', 'other'],
])('counts %d as "%s" in English and as "%s" in Hindi', (count, english, hindi) => {
  expect(pluralCategory('en', count)).toBe(english);
  expect(pluralCategory('hi', count)).toBe(hindi);
});

it.each<[what: string, language: string, key: string, options: TextOptions | undefined, text: string]>([
  ['the text for one', 'en', 'common.time.minutesAgoLong', { count: 1 }, '1 minute ago'],
  ['the text for many', 'en', 'common.time.minutesAgoLong', { count: 0 }, '0 minutes ago'],
  ['the Hindi text for one when there is none', 'hi', 'common.time.hoursAgo', { count: 0 }, '0 घंटा पहले'],
  ['the key when the count is a text', 'en', 'common.time.hoursAgo', { count: '1' }, 'common.time.hoursAgo'],
  ['the English text where a language has none', 'mr', 'common.actions.cancel', undefined, 'Cancel'],
  ['the default where no language has a text', 'hi', 'common.unheardOf', { defaultValue: 'New' }, 'New'],
  ['the key where there is no default', 'en', 'common.unheardOf', { defaultValue: null }, 'common.unheardOf'],
  ['the key when it names a group of texts', 'en', 'errors.validation', undefined, 'errors.validation'],
  ['the key when it names no text of ours', 'en', 'common.constructor.name', {}, 'common.constructor.name'],
])('gives %s', (_what, language, key, options, text) => {
  // The cast lets rows pass keys that are no texts.
  expect(translate(language, key as TextKey, options)).toBe(text);
});

it('fills each placeholder once, and leaves those without a value as written', () => {
  const defaultValue = '{{ none }}|{{zero}}|{{empty}}|{{missing}}|{{nothing}}|{FY}|{{nested}}';
  // The value of nested looks like a placeholder itself; it stays as written because the text is
  // gone through only once.
  const values = { none: 'no', zero: 0, empty: '', nothing: null, nested: '{{zero}}' };

  expect(translate('en', 'unheard.of' as TextKey, { defaultValue, ...values })).toBe(
    'no|0||{{missing}}|{{nothing}}|{FY}|{{zero}}',
  );
  // Without options nothing is filled, so the slot remains visible.
  expect(translate('en', 'common.search.searchIn')).toBe('Search {{label}}');
});

it('knows which texts a language has itself', () => {
  expect(hasKey('hi', 'common.actions.cancel')).toBe(true);
  // This key exists only in its plural forms and is found by its "_other" text.
  expect(hasKey('hi', 'common.time.hoursAgo')).toBe(true);
  expect(hasKey('hi', 'errors.validation')).toBe(false);
  expect(hasKey('mr', 'common.actions.cancel')).toBe(false);
});

it('speaks the language that was set last, and English when it does not know that one', () => {
  setCurrentLanguage('hi');
  expect(t('common.actions.cancel')).toBe('रहने दें');

  // An unknown code doesn't keep the Hindi set before it.
  setCurrentLanguage('mr');
  expect(getLanguage()).toBe('en');
  expect(t('common.actions.cancel')).toBe('Cancel');
});
