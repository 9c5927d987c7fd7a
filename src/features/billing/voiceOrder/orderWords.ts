import { onFirstUse } from '@/features/catalog/spokenNames/onFirstUse';
import { asciiDigits } from '@/format/typed';

const NUMBER_WORDS = {
  '0.5': 'half aadha adha aadhi adhi ardha ardhi आधा आधी अर्धा अर्धी',
  '1': 'one ek एक',
  '1.5': 'dedh derh deed डेढ़ डेढ दीड',
  '2': 'two do don दो दोन',
  '2.5': 'dhai dhaai adich ढाई अडीच',
  '3': 'three teen तीन',
  '4': 'four char chaar चार',
  '5': 'five paanch panch pach पाँच पांच पाच',
  '6': 'six chhe chhah chah saha छह छः सहा',
  '7': 'seven saat सात',
  '8': 'eight aath आठ',
  '9': 'nine nau नौ नऊ',
  '10': 'ten das daha दस दहा',
  '11': 'eleven gyarah ग्यारह अकरा',
  '12': 'twelve barah बारह बारा',
  '15': 'fifteen pandrah पंद्रह पन्द्रह पंधरा',
  '20': 'twenty bees बीस वीस',
  '30': 'thirty tees तीस',
  '50': 'pachas पचास पन्नास',
};

/** The words for the units of spoken orders, in English, Hindi and Marathi. */
export const UNIT_WORDS = {
  strip: 'strip strips patta patte patti pattiyan pata पत्ता पत्ते पत्ती पत्तियां पट्टी पट्टा स्ट्रिप स्ट्रिप्स',
  tablet:
    'tablet tablets tab tabs goli goliyan goliya golya गोली गोलियां गोलियाँ गोळी गोळ्या टैबलेट टॅबलेट टॅब्लेट टेबलेट',
  capsule: 'capsule capsules cap caps कैप्सूल कॅप्सूल कैपसूल',
  bottle: 'bottle bottles botal bottal batli बोतल बोतलें बॉटल बाटली बाटल्या शीशी',
  tube: 'tube tubes ट्यूब',
  piece: 'piece pieces pc pcs nag पीस नग',
  pack: 'pack packs packet packets box boxes dabba dabbi डिब्बा डिब्बे डब्बा डबा पैकेट पॅकेट पाकीट बॉक्स',
  sachet: 'sachet sachets पाउच सॅशे',
  vial: 'vial vials वायल',
};

export type UnitKey = keyof typeof UNIT_WORDS;

/** Small words with a part of their own in an order. */
const OTHER_WORDS = {
  /** "650 mg" tells the medicine, not how much of it. */
  strengthUnit: 'mg mcg ml g gm gram grams iu % एमजी मिलीग्राम एमएल मिली ग्राम',
  /** "40 wala" is the one of 40 mg. */
  strengthMark: 'wali wala wale वाली वाला वाले',
  filler:
    'ki ka ke ko wali wala wale vali vala chahiye chahie chaiye dijiye dijie dena mujhe hume hamein bhi mala ' +
    'pahije havi hava dya please pls plz give me i want need of the की का के को वाली वाला वाले चाहिए चाहिये ' +
    'दीजिए दीजिये देना मुझे हमें भी मला पाहिजे हवी हवे हवा द्या ची चा चे च्या',
  joining: 'aur and plus phir then ani aani और तथा फिर आणि व',
  article: 'a an',
  /** "x 2" and "into 2", but only "2 x". */
  times: 'x × into',
  timesAfter: 'x ×',
};

const NUMBER = /^\d+(\.\d+)?$/;
const EDGES = /^["'(‘“]+|[!"').:?’”]+$/g;

const numbers = onFirstUse(() => byWord(NUMBER_WORDS));
const units = onFirstUse(() => byWord(UNIT_WORDS));
const others = onFirstUse(
  () => new Map(Object.entries(OTHER_WORDS).map(([kind, words]) => [kind, new Set(wordsOf(words))])),
);

/** A word as it was heard, without quotes, brackets and full stops around it. */
export function bareWord(word: string): string {
  return asciiDigits(word).replace(EDGES, '');
}

/** A word in the form in which the tables of spoken words hold it. */
export function spokenKey(word: string): string {
  return bareWord(word.normalize('NFC')).toLowerCase();
}

export function isDigits(word: string): boolean {
  return NUMBER.test(spokenKey(word));
}

/** The number that a word stands for, in digits or spoken: "650", "dedh", "ढाई". */
export function numberValue(word: string): number | null {
  const number = isDigits(word) ? spokenKey(word) : numbers().get(spokenKey(word));
  return number === undefined ? null : Number(number);
}

export function unitOf(word: string): UnitKey | null {
  return units().get(spokenKey(word)) ?? null;
}

/** Whether a word plays this part in a spoken order. */
export function isWord(kind: keyof typeof OTHER_WORDS, word: string): boolean {
  return others().get(kind)?.has(spokenKey(word)) ?? false;
}

function byWord<Meaning extends string>(table: Record<Meaning, string>): Map<string, Meaning> {
  const entries = Object.entries(table) as [Meaning, string][];
  return new Map(entries.flatMap(([meaning, words]) => wordsOf(words).map((word) => [word, meaning])));
}

function wordsOf(words: string): string[] {
  return words.normalize('NFC').split(' ');
}
