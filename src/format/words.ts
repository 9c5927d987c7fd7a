import { t, type TextKey } from '@/i18n/translate';

import { NBSP } from './lineBreaks';

type MetaPart = string | number | null | undefined;

/** A count with its word: "1 item", "3 items", "2 boxes". */
export function formatCount(count: number, word: string, words = `${word}s`): string {
  return `${count} ${count === 1 ? word : words}`;
}

/** The text of a key in the form that the count asks for; what is no number counts as 0. */
export function plural(count: number | string | null | undefined, key: TextKey): string {
  return t(key, { count: Number(count) || 0 });
}

/** Small facts on one line, "Batch A12 · 10/26", without the missing ones. */
export function metaLine(...parts: (MetaPart | MetaPart[])[]): string {
  return parts
    .flat()
    .filter((part) => part !== null && part !== undefined && part !== '')
    .join(`${NBSP}· `);
}

/** Begins a word with a capital: a unit that stands alone as a value, "strip", becomes "Strip". */
export function capitalize<Word extends string | null | undefined>(word: Word): Word | string {
  return word ? word.charAt(0).toUpperCase() + word.slice(1) : word;
}

/** Turns a value of the server into the key of its text: "BankTransfer" becomes "bankTransfer". */
export function uncapitalized<Word extends string>(word: Word): Uncapitalize<Word> {
  return (word.charAt(0).toLowerCase() + word.slice(1)) as Uncapitalize<Word>;
}
