/** Consonants by how they sound in medicine names; the vowels differ too much between the two scripts. */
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

export function isDevanagari(text: string): boolean {
  return /[\u0900-\u097f]/.test(text);
}

/** How a word sounds, whether it is written "Cetirizine" or "सेटिरिज़िन": "strjn". */
export function soundsOf(word: string): string {
  const spoken = isDevanagari(word) ? soundsOfDevanagari(word) : soundsOfLatin(word);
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
