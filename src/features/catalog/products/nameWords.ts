import { asciiDigits } from '@/format/typed';

/** What shops and doctors write for a dosage form, as a pattern. */
const WRITTEN_FORMS =
  '(?:tab(?:let)?|cap(?:sule)?|sy(?:ru)?p|susp(?:ension)?|sol(?:utio)?n|inj(?:ection)?|oint(?:ment)?|cream|gel|drop|inhaler|powder|sachet|spray)s?';

/** "Tab. " or "T. " before the name of a medicine. */
export const FORM_IN_FRONT = new RegExp(`^\\s*(?:${WRITTEN_FORMS}\\b|[tc]\\.(?=\\s))[\\s.-]*`, 'i');

/** A word that says what a medicine comes as, or where it goes. */
export const FORM = new RegExp(`^(?:${WRITTEN_FORMS}|eye|ear|nasal|oral)$`);

/** Those of "S.R." and "t.d.s". */
export const ABBREVIATING_DOTS = /(?<=\b[a-z])\.(?=[a-z]\b)/gi;

/** How shops, suppliers and doctors write what says nothing about which medicine it is, or says it in another way. */
const WRITINGS: [writing: RegExp, meant: string][] = [
  [ABBREVIATING_DOTS, ''],
  // "15'S", "1X15" and "10 x 15'S" are strips or packs of 15.
  [/(?:\b\d+\s*[x*×]\s*){0,2}\b(\d+)(?:\s*['’`]\s*)?s(?!\p{L})/gu, ' $1s '],
  [/\b(?:\d+\s*[x*×]\s*){1,2}(\d+)(?![\d.]|\s*(?:mc?g|gm?|ml|l)\b)/g, ' $1s '],
  [/(?<![\p{L}\d])\.(?=\d)/gu, '0.'],
  [/(?<=\d)k\b/g, '000'],
  [/(?<=(?<![\d.])[1-4])\s*gm?\b/g, '000'],
  [/(?<=\S )(?:ip|usp)\b|\/ ?ml\b/g, ' '],
  [/(?<=\d)\s*(mc?g|[µμ]g|gm?|ml|iu?|एम ?जी|एम ?एल|मिलीग्राम)(?!\p{L})/gu, ' '],
];

/** Blanks and signs, a full stop that makes no decimal, and the place between a name, a number and its unit: "pan40mg". */
const WORD_BREAK =
  /(?:[\s,/()+%'’-]|\.(?!\d)|(?<=\p{L})\.)+|(?<=\d)(?=\p{L})(?!s(?![\p{L}\d]))|(?<=\p{L}{3})(?=\d)/u;

const IN_STRIPS = /^(?:tab|cap)(?:let|sule)?s?$/;
const PACK = /^\d+s$/;

/** The words of a medicine's name in one way of writing: "TAB. DOLO-650MG 15'S" is "tab dolo 650". */
export function nameWords(name: string): string[] {
  const plain = asciiDigits(name).normalize('NFC').toLowerCase().replace(/\s+/g, ' ');
  const words = WRITINGS.reduce((text, [writing, meant]) => text.replace(writing, meant), plain)
    .split(WORD_BREAK)
    .filter(Boolean);
  // Tablets are the same in any strip, but a packet of 7 pads isn't one of 15.
  return words.some((word) => IN_STRIPS.test(word)) ? words.filter((word) => !isPack(word)) : words;
}

/** Whether a word only tells how many are in a pack: "15s". */
export function isPack(word: string): boolean {
  return PACK.test(word);
}
