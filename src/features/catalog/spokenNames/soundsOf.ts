import { containsDevanagari } from './devanagari';

/** Consonants by how they sound in medicine names. */
const DEVANAGARI: [sound: string, letters: string][] = [
  ['k', 'कखच'],
  ['g', 'गघ'],
  ['j', 'जझ'],
  ['t', 'टठतथ'],
  ['d', 'डढदध'],
  ['n', 'ङञणन'],
  ['p', 'प'],
  ['f', 'फ'],
  ['b', 'बभ'],
  ['m', 'म'],
  ['r', 'र'],
  ['l', 'लळ'],
  ['v', 'व'],
  ['s', 'शषस'],
];

/** English spellings in the order in which they are read: "ce" sounds like "se", other "c" like "k". */
const LATIN: [spelling: RegExp, sound: string][] = [
  [/ti(?=on)|sh/g, 's'],
  [/c(?=[eiy])/g, 's'],
  [/ph/g, 'f'],
  [/x/g, 'ks'],
  [/g(?=[eiy])|z/g, 'j'],
  [/[cq]/g, 'k'],
  [/w/g, 'v'],
  [/[^bdfgjklmnprstv0-9]/g, ''],
];

const ANUSVARA = /[ंँ]/g;
const ANUSVARA_BEFORE_LIP_SOUND = /[ंँ](?=[पफबभम])/g;
const DEVANAGARI_DIGITS = /[०-९]/g;
const DEVANAGARI_ZERO = 0x966;
const TWICE = /([a-z])\1+/g;

const sounds = new Map(
  DEVANAGARI.flatMap(([sound, letters]) => [...letters].map((letter) => [letter, sound])),
);

/** Of the vowels only the first counts, and only roughly: "a" stands for all that are neither "o" nor "u". */
const ENGLISH_VOWELS: [spelling: RegExp, heardAs: string][] = [
  [/^oo/, 'u'],
  [/^(o|au)/, 'oa'],
  [/^e?u/, 'ua'],
  [/^./, 'a'],
];
const HINDI_VOWELS: [letters: RegExp, heardAs: string][] = [
  [/[ऑ-औॉ-ौ]/, 'o'],
  [/[उऊुू]/, 'u'],
  [/^/, 'a'],
];

/** A vowel at the beginning, or what follows on the first consonants; those without a sign carry an a. */
const HINDI_BEGINNING = /^(?<consonants>(?:[क-ह]़?्)*(?:[क-ह]़?)?)(?<vowel>[ऄ-औा-ौ]?)/;
const ENGLISH_BEGINNING = /^(?<consonants>[^aeiouy]*)(?<vowel>[aeiouy]*)/;

/** What is compared of a word, in whichever script it is written. */
export interface HeardWord {
  consonants: string;
  /** All that the first vowel may be heard as; empty when there is none. */
  vowels: string;
  startsWithVowel: boolean;
  /** Without the signs that have no sound of their own. */
  letters: number;
}

export function hear(written: string): HeardWord {
  // "यूरिया" is "urea".
  const word = written
    .toLowerCase()
    .normalize('NFD')
    .replace(/^य(?=[ुू])/, '');
  const isHindi = containsDevanagari(word);
  const { consonants = '', vowel = '' } =
    (isHindi ? HINDI_BEGINNING : ENGLISH_BEGINNING).exec(word)?.groups ?? {};
  const [, vowels = ''] =
    (isHindi ? HINDI_VOWELS : ENGLISH_VOWELS).find(([spelling]) => spelling.test(vowel)) ?? [];
  return {
    consonants: soundsOf(word),
    vowels,
    startsWithVowel: consonants === '',
    letters: word.replace(/[़्]/g, '').length,
  };
}

/** Whether two words sound the same. */
export function soundsAlike(one: HeardWord, other: HeardWord): boolean {
  return one.consonants !== '' && one.consonants === other.consonants && hasSameVowel(one, other);
}

/** Whether two words begin with the same vowel, or have it behind their first consonants. */
export function hasSameVowel(one: HeardWord, other: HeardWord): boolean {
  if (one.startsWithVowel !== other.startsWithVowel) return false;
  // "mg" has none.
  return !one.vowels || !other.vowels || [...one.vowels].some((vowel) => other.vowels.includes(vowel));
}

/** How a word sounds, whether it is written "Cetirizine" or "सेटिरिज़िन": "strjn". */
export function soundsOf(word: string): string {
  const spoken = containsDevanagari(word) ? soundsOfDevanagari(word) : soundsOfLatin(word);
  return spoken.replace(TWICE, '$1');
}

function soundsOfLatin(word: string): string {
  return LATIN.reduce((text, [spelling, sound]) => text.replace(spelling, sound), word.toLowerCase());
}

function soundsOfDevanagari(word: string): string {
  const nasal = word
    .normalize('NFD')
    .replace(DEVANAGARI_DIGITS, (digit) => String(digit.charCodeAt(0) - DEVANAGARI_ZERO))
    .replace(ANUSVARA_BEFORE_LIP_SOUND, 'म')
    .replace(ANUSVARA, 'न');
  return [...nasal].map((letter) => sounds.get(letter) ?? (/\d/.test(letter) ? letter : '')).join('');
}
