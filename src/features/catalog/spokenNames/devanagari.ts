/** A word in Devanagari; its digits, its full stops, the word "ॐ" and the abbreviation sign stand outside of it. */
export const DEVANAGARI_WORD = /[\u0900-\u094F\u0951-\u0963\u0971-\u097F\u200C\u200D]+/g;

export function containsDevanagari(value: unknown): boolean {
  return typeof value === 'string' && /[\u0900-\u097F]/.test(value);
}

/** The same for all ways of writing a word: with or without dots below, joiners, and a moon over its nasals. */
export function wordKey(word: string): string {
  return word
    .normalize('NFD')
    .replace(/[\u093C\u200C\u200D]/g, '')
    .replaceAll('\u0901', '\u0902');
}
