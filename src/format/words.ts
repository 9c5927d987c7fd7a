import { t, type TextKey } from '@/i18n/translate';

type MetaPart = string | number | null | undefined;

/** A blank at which no line breaks. */
export const NBSP = '\u00a0';

/** Keeps a date or a document's number on one line. */
export function unbroken(text: string): string {
  return text.replaceAll(' ', NBSP).replaceAll('-', '\u2011');
}

/** Lets a document's long number go on in the next line after a stroke, not within its digits, nor before its year. */
export function breakable(number: string): string {
  return number.replace(/\/(?!\d+\/)/g, '/\u200b');
}

/** "1 item", "3 items", "2 boxes". */
export function formatCount(count: number, word: string, words = `${word}s`): string {
  return `${count} ${count === 1 ? word : words}`;
}

/** The text of a key in the form that the count asks for; what is no number counts as 0. */
export function plural(count: number | string | null | undefined, key: TextKey): string {
  return t(key, { count: Number(count) || 0 });
}

/** A label and its value, never parted by a line break. */
export function held(label: string, value: string): string {
  return `${label}${NBSP}${value}`;
}

/** Small facts on one line, "Batch A12 · 10/26", without the missing ones. */
export function metaLine(...parts: (MetaPart | MetaPart[])[]): string {
  return parts
    .flat()
    .filter((part) => part !== null && part !== undefined && part !== '')
    .join(`${NBSP}· `);
}

const NAMES_SHOWN = 3;

/** "Asha, Bina, Chetan…": the first of many names. */
export function firstNames(names: readonly string[]): string {
  return names.slice(0, NAMES_SHOWN).join(', ') + (names.length > NAMES_SHOWN ? '…' : '');
}

/** For a unit that stands alone as a value: "strip" becomes "Strip". */
export function capitalize<Word extends string | null | undefined>(word: Word): Word | string {
  return word ? word.charAt(0).toUpperCase() + word.slice(1) : word;
}

/** "BankTransfer" becomes "bankTransfer": what the server calls a value as the catalogs have it. */
export function uncapitalized<Word extends string>(word: Word): Uncapitalize<Word> {
  return (word.charAt(0).toLowerCase() + word.slice(1)) as Uncapitalize<Word>;
}

/** A name as names are compared: capitals, blanks and signs don't count. */
export function plainName(name: string | null | undefined): string {
  return plainWords(name).join('');
}

/** The words of a name in any script, without capitals and signs. */
export function plainWords(name: string | null | undefined): string[] {
  const text = (name ?? '').normalize('NFC').toLowerCase();
  return text.split(/[^\p{L}\p{M}\p{N}]+/u).filter(Boolean);
}

/** A title or initials alone don't tell two people apart. */
const SHORTEST_NAME = 6;

/** "Aarohi" for "Aarohi Day Care Clinic", where the whole name stands nearby. */
export function shortName(name: string): string {
  const end = name.indexOf(' ', SHORTEST_NAME);
  return end < 0 ? name : name.slice(0, end);
}
