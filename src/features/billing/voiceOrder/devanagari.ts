/** A word in Devanagari; its digits, its full stops, the word "ॐ" and the abbreviation sign stand outside of it. */
export const DEVANAGARI_WORD = /[\u0900-\u094F\u0951-\u0963\u0971-\u097F\u200C\u200D]+/g;

const ZERO = '०'.charCodeAt(0);

export function containsDevanagari(value: unknown): boolean {
  return typeof value === 'string' && /[\u0900-\u097F]/.test(value);
}

/** "६५०" as "650". */
export function asciiDigits(text: string | null | undefined): string {
  return (text ?? '').replace(/[०-९]/g, (digit) => String(digit.charCodeAt(0) - ZERO));
}

/** The same for all ways of writing a word: with or without dots below, joiners, and a moon over its nasals. */
export function wordKey(word: string): string {
  return word
    .normalize('NFD')
    .replace(/[\u093C\u200C\u200D]/g, '')
    .replaceAll('\u0901', '\u0902');
}
