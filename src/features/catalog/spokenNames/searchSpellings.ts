import { asciiDigits } from '@/format/typed';

import {
  containsDevanagari,
  DEVANAGARI_WORD,
  soundOf,
  syllablesOf,
  type Consonant,
  type Syllable,
  type Vowel,
} from './devanagari';
import { spokenDosageForm } from './spokenDosageForm';

/** The spellings under which the catalogue may have a heard or read name, the likeliest first. */
export function searchSpellings(text: string | null | undefined): string[] {
  const name = (text ?? '').trim().toLowerCase();
  if (!containsDevanagari(name)) return [name];
  return [...new Set([name, toEnglishSpelling(name), toLatin(name)])].filter(Boolean);
}

/** Turns Devanagari into the spelling of a catalogue: "मेटफॉर्मिन गोली" gives "metformin tablet". */
export function toEnglishSpelling(text: string): string {
  const swapped = text.replace(DEVANAGARI_WORD, (word) => spokenDosageForm(word) ?? word);
  return transliterate(swapped, 'english');
}

/** Turns Devanagari into plain letters by its sound: "मेटफॉर्मिन" gives "metphormin". */
export function toLatin(text: string): string {
  return transliterate(text, 'practical');
}

/** `practical` writes each sound by plain letters, `english` the way medicine names are spelt. */
type Spelling = 'practical' | 'english';

/** The sounds that are not written by their own name. */
const LETTERS: Record<Spelling, Partial<Record<Consonant | Vowel, string>>> = {
  practical: { æ: 'a' },
  english: { æ: 'a', ai: 'a', k: 'c', chh: 'ch', ph: 'f' },
};

/** Neighbours in a cluster that are written as one. */
const PAIRS: Record<Spelling, Record<string, string>> = {
  practical: { जञ: 'gy' },
  english: { जञ: 'gy', कस: 'x', कष: 'x', कव: 'qu' },
};

const SIGNS: Record<string, string> = { '।': ' ', '॥': ' ', ॐ: 'om', '॰': '.' };

const LIP_SOUNDS = 'पफबभम';

/** Writes the Devanagari of a text in Latin letters; other scripts stay as they are. */
function transliterate(text: string, spelling: Spelling): string {
  const latin = text
    .replace(DEVANAGARI_WORD, (word) => latinWord(word, spelling))
    .replace(/[।॥ॐ॰]/g, (sign) => SIGNS[sign] ?? sign);
  return asciiDigits(latin).replace(/\s+/g, ' ').trim();
}

function latinWord(word: string, spelling: Spelling): string {
  const isEnglish = spelling === 'english';
  const coming = syllablesOf(word);
  let latin = '';
  for (let syllable = coming.shift(); syllable; syllable = coming.shift()) {
    const glide = isEnglish && isGlide(syllable, coming[0]) ? coming.shift() : undefined;
    const { isNasal, isBreathed } = glide ?? syllable;

    latin += clusterOf(syllable, spelling);
    if (isEnglish) latin = softened(latin, syllable, Boolean(glide));
    latin += glide ? glideVowel(latin, coming) : vowelOf(syllable, spelling);
    if (isNasal) latin += startsWithLips(coming[0]) ? 'm' : 'n';
    if (isBreathed) latin += 'h';
  }
  return isEnglish ? withEnglishEnding(latin) : latin;
}

function clusterOf({ cluster }: Syllable, spelling: Spelling): string {
  let latin = '';
  for (let at = 0; at < cluster.length; at++) {
    const [letter = '', next = ''] = cluster.slice(at);
    const pair = PAIRS[spelling][letter + next];
    if (pair) at++;
    latin += pair ?? written(soundOf(letter), spelling);
  }
  return latin;
}

/** Before an e or i English writes a k ("ketorolac"), and a c for the s after a vowel ("azithromycin"). */
function softened(latin: string, { cluster, vowel }: Syllable, glides: boolean): string {
  const isSoft = vowel === 'i' || vowel === 'e';
  const last = cluster.at(-1);
  if (last === 'क' && isSoft) return latin.replace(/c$/, 'k');
  if (last === 'स' && (isSoft || glides)) return latin.replace(/([aeiouy])s$/, '$1c');
  return latin;
}

function vowelOf({ vowel, saysA }: Syllable, spelling: Spelling): string {
  if (vowel) return written(vowel, spelling);
  return saysA ? 'a' : '';
}

function written(sound: Consonant | Vowel | undefined, spelling: Spelling): string {
  return sound ? (LETTERS[spelling][sound] ?? sound) : '';
}

function startsWithLips(syllable: Syllable | undefined): boolean {
  const letter = syllable?.cluster[0];
  return letter !== undefined && LIP_SOUNDS.includes(letter.charAt(0));
}

/** "आइ", as in "ibuprofen" and "azithromycin". */
function isGlide(syllable: Syllable, next: Syllable | undefined): boolean {
  return syllable.vowel === 'a' && next?.vowel === 'i' && next.cluster.length === 0;
}

/** An i begins a word ("ibuprofen") and stands before its last consonant ("clorid"). */
function glideVowel(before: string, [next, ...others]: Syllable[]): string {
  const endsWord = next && !next.vowel && !next.saysA && others.length === 0;
  return before === '' || endsWord ? 'i' : 'y';
}

function withEnglishEnding(word: string): string {
  return word
    .replace(/(.)shan$/, '$1tion')
    .replace(/shiyam$/, 'sium')
    .replace(/(.)iyam$/, '$1ium');
}
