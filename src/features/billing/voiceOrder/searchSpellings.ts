import { containsDevanagari, DEVANAGARI_WORD, wordKey } from './devanagari';
import { DOSAGE_FORM_WORDS } from './dosageFormWords';
import { onFirstUse } from './onFirstUse';
import { transliterate } from './transliterate';

const englishWords = onFirstUse(
  () =>
    new Map(
      Object.entries(DOSAGE_FORM_WORDS).flatMap(([english, words]) =>
        words.split(' ').map((word) => [wordKey(word), english] as const),
      ),
    ),
);

/** Devanagari by its sound in plain letters: "मेटफॉर्मिन" is "metphormin". */
export function toLatin(text: string): string {
  return transliterate(text, 'practical');
}

/** Devanagari the way a catalogue spells medicines: "मेटफॉर्मिन गोली" is "metformin tablet". */
export function toEnglishSpelling(text: string): string {
  const swapped = text.replace(DEVANAGARI_WORD, (word) => englishWords().get(wordKey(word)) ?? word);
  return transliterate(swapped, 'english');
}

/** Everything that a heard or read name may be called in the catalogue, the likeliest first. */
export function searchSpellings(text: string | null | undefined): string[] {
  const name = (text ?? '').trim().toLowerCase();
  if (!containsDevanagari(name)) return [name];
  return [...new Set([name, toEnglishSpelling(name), toLatin(name)])].filter(Boolean);
}
