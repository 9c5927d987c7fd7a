import { onFirstUse } from './onFirstUse';

/** Matches words in Devanagari, without digits, full stops, the word "ॐ" and the abbreviation sign. */
export const DEVANAGARI_WORD = /[\u0900-\u094F\u0951-\u0963\u0971-\u097F\u200C\u200D]+/g;

export function containsDevanagari(value: unknown): boolean {
  return typeof value === 'string' && /[\u0900-\u097F]/.test(value);
}

/** A key that all ways of writing a word share: with or without dots below, joiners, and a moon over its nasals. */
export function wordKey(word: string): string {
  return word
    .normalize('NFD')
    .replace(/[\u093C\u200C\u200D]/g, '')
    .replaceAll('\u0901', '\u0902');
}

/** Letters by their sound in Latin letters. A dot below makes another letter of some. */
const CONSONANTS = {
  k: 'क',
  kh: 'ख ख़',
  g: 'ग',
  gh: 'घ ग़',
  q: 'क़',
  ch: 'च',
  chh: 'छ',
  j: 'ज',
  jh: 'झ',
  z: 'ज़',
  t: 'ट त',
  th: 'ठ थ',
  d: 'ड द',
  dh: 'ढ ध',
  r: 'र ऱ ड़',
  rh: 'ढ़',
  n: 'ङ ञ ण न ऩ',
  p: 'प',
  ph: 'फ',
  f: 'फ़',
  b: 'ब',
  bh: 'भ',
  m: 'म',
  y: 'य य़',
  l: 'ल ळ ऴ',
  v: 'व',
  sh: 'श ष',
  s: 'स',
  h: 'ह',
};

/** Vowels as letters of their own, then as signs on a consonant. "æ" is the English one of "बॅट". */
const VOWELS = {
  a: 'अ आ ऄ ा',
  i: 'इ ई ि ी',
  u: 'उ ऊ ु ू ॖ ॗ',
  ri: 'ऋ ॠ ृ ॄ',
  li: 'ऌ ॡ ॢ ॣ',
  e: 'ए ऎ े ॆ ॎ ॕ',
  ai: 'ऐ ै',
  o: 'ओ ऑ ऒ ो ॉ ॊ ऺ ऻ',
  au: 'औ ौ ॏ',
  æ: 'ऍ ॲ ॅ',
};

export type Consonant = keyof typeof CONSONANTS;
export type Vowel = keyof typeof VOWELS;

export interface Syllable {
  /** Consonants without a vowel between them; none before a vowel that stands alone. */
  cluster: string[];
  vowel: Vowel | undefined;
  /** The sign after its last consonant says that no vowel follows. */
  isClosed: boolean;
  /** A consonant with neither vowel nor sign carries an a, which speech often leaves out. */
  saysA: boolean;
  isNasal: boolean;
  isBreathed: boolean;
}

/** After several consonants an a is heard at the end of a word if the last one is one of these: "mitra". */
const HEARD_ENDINGS = ['र', 'य', 'ल', 'व', 'ण'];

const consonants = onFirstUse(() => byLetter(CONSONANTS));
const vowels = onFirstUse(() => byLetter(VOWELS));

const pattern = onFirstUse(() => {
  const consonant = '[\u0915-\u0939\u0958-\u095F]\u093C?';
  const closing = '\u094D[\u200C\u200D]*';
  const vowel = `[${[...vowels().keys()].join('')}]`;
  const cluster = `(?<cluster>${consonant}(?:${closing}${consonant})*)`;
  const ending = `(?:(?<closing>${closing})|(?<sign>(?=\\p{M})${vowel}))?`;
  return new RegExp(
    `${cluster}${ending}|(?<vowel>${vowel})|(?<nasal>[\u0901\u0902])|(?<breath>\u0903)`,
    'gu',
  );
});

/** The syllables of a word in Devanagari as they are spoken. */
export function syllablesOf(word: string): Syllable[] {
  const syllables: Syllable[] = [];
  for (const { groups = {} } of word.matchAll(pattern())) {
    const last = syllables.at(-1);
    if (groups.cluster || groups.vowel) {
      const vowel = vowels().get(groups.vowel ?? groups.sign ?? '');
      const isClosed = Boolean(groups.closing);
      syllables.push({
        cluster: lettersOf(groups.cluster),
        vowel,
        isClosed,
        saysA: !vowel && !isClosed,
        isNasal: false,
        isBreathed: false,
      });
    } else if (last) {
      last.isNasal ||= Boolean(groups.nasal);
      last.isBreathed ||= Boolean(groups.breath);
    }
  }
  leaveOutUnheard(syllables);
  return syllables;
}

export function soundOf(letter: string): Consonant | undefined {
  return consonants().get(letter);
}

/** Letters with a dot below are always taken apart, however they were typed. */
function byLetter<Sound extends string>(table: Record<Sound, string>): Map<string, Sound> {
  const entries = Object.entries(table) as [Sound, string][];
  return new Map(
    entries.flatMap(([sound, letters]) =>
      letters
        .normalize('NFD')
        .split(' ')
        .map((letter) => [letter, sound] as const),
    ),
  );
}

function lettersOf(cluster = ''): string[] {
  const letters = cluster.normalize('NFD').match(/[\u0915-\u0939]\u093C?/g) ?? [];
  return letters.map((letter) => (consonants().has(letter) ? letter : letter.charAt(0)));
}

/** "santra" and "kamal" are written "santara" and "kamala". The end of the word decides first. */
function leaveOutUnheard(syllables: Syllable[]): void {
  for (let at = syllables.length - 1; at > 0; at--) {
    const [before, syllable, after] = syllables.slice(at - 1, at + 2);
    if (!before || !syllable?.saysA || syllable.isNasal || syllable.isBreathed) continue;
    syllable.saysA = after ? !isSkipped(before, syllable, after) : isHeardAtEnd(before, syllable);
  }
}

function isSkipped(before: Syllable, { cluster }: Syllable, after: Syllable): boolean {
  const leadsToVowel = after.cluster.length === 1 && (after.vowel !== undefined || after.saysA);
  return cluster.length === 1 && !before.isClosed && leadsToVowel;
}

function isHeardAtEnd(before: Syllable, { cluster }: Syllable): boolean {
  const last = cluster.at(-1) ?? '';
  if (cluster.length > 1) return HEARD_ENDINGS.includes(last);
  return last === 'य' && (before.vowel === 'i' || before.vowel === 'u' || before.vowel === 'ri');
}
