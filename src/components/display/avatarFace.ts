import { TONE_ORDER, type ToneName } from '@/theme/tones';

const HASH_RANGE = 2 ** 31 - 1;

/** The tone of a name: the same on every screen and every device. */
export function toneFor(name: string | null | undefined): ToneName {
  let hash = 0;
  for (const character of name ?? '') {
    hash = (hash * 31 + (character.codePointAt(0) ?? 0)) % HASH_RANGE;
  }
  return TONE_ORDER[hash % TONE_ORDER.length] ?? 'green';
}

/** Brackets, quotes and other signs before a word; all scripts beyond Latin count as letters. */
const LEADING_SIGNS = /^[^0-9A-Za-z\u00C0-\uFFFF]+/;

/** The first letters of the first and the last word. */
export function initialsOf(name: string | null | undefined): string {
  const words = (name ?? '')
    .split(/\s+/)
    .map((word) => word.replace(LEADING_SIGNS, ''))
    .filter(Boolean);
  const ends = words.length > 1 ? [words[0], words.at(-1)] : words;
  return ends
    .map((word = '') => [...word][0])
    .join('')
    .toUpperCase();
}
