import { plainName, plainWords } from '@/format/names';

import { containsDevanagari } from '../spokenNames/devanagari';
import { searchSpellings } from '../spokenNames/searchSpellings';
import { isSpelledOut, soundsAlike, soundsOf } from '../spokenNames/soundsOf';

/** What shops and doctors write for a dosage form, as a pattern. */
const WRITTEN_FORMS =
  '(?:tab(?:let)?|cap(?:sule)?|sy(?:ru)?p|susp(?:ension)?|sol(?:utio)?n|inj(?:ection)?|oint(?:ment)?|cream|gel|drop|inhaler|powder|sachet|spray)s?';

/** "Tab. " or "T. " before the name of a medicine. */
export const FORM_IN_FRONT = new RegExp(`^\\s*(?:${WRITTEN_FORMS}\\b|[tc]\\.(?=\\s))[\\s.-]*`, 'i');

interface Candidate {
  name: string;
  genericName?: string | null;
  /** Absent on rows that are active. */
  isActive?: boolean;
}

/**
 * The only product that a heard, read or printed name can mean, of those that a search for it has found; null
 * when somebody has to choose.
 */
export function confidentPick<Found extends Candidate>(said: string, found: readonly Found[]): Found | null {
  const closest = closestProduct(said, found);
  return closest && !isVariant(said, closest.name) && !isPartOfName(said, closest) ? closest : null;
}

/**
 * The product that comes closest to a heard, read or printed name. Unlike `confidentPick` it may be another
 * kind of the medicine: "Cetriz D" for "Cetriz".
 */
export function closestProduct<Found extends Candidate>(said: string, found: readonly Found[]): Found | null {
  const spellings = searchSpellings(said);
  const active = found.filter(({ isActive }) => isActive !== false);
  const possible = active.filter(({ name }) => !spellings.some((text) => isAnotherMedicine(text, name)));
  const [only] = active.length === 1 ? possible : [];
  if (only && (!containsDevanagari(said) || isHeardIn(said, only))) return only;

  const isAny = (isNamed: (name: string, text: string) => boolean) =>
    possible.filter(({ name }) => spellings.some((text) => isNamed(name, text)));
  const [named, ...others] = isAny(beginsWith);
  // "Paracetamol 650 mg Tablets" is that product, also when others add their maker to the name.
  const [namesake, ...more] = isAny(isNameOf);
  if (named && others.length === 0) return named;
  return namesake && more.length === 0 ? namesake : null;
}

/** Whole words only: "Paracetamol 6500" doesn't begin with "paracetamol 650". */
function beginsWith(name: string, text: string): boolean {
  const said = titleOf(text);
  return said !== '' && `${titleOf(name)} `.startsWith(`${said} `);
}

/** "TAB. PAN 40" and "Pan-40 Tab" are both "pan 40 tab". */
function titleOf(name: string): string {
  const [form = ''] = FORM_IN_FRONT.exec(name) ?? [];
  return plainWords(`${name.slice(form.length)} ${form}`).join(' ');
}

/** What doctors leave out beside a strength: what the medicine comes as, and how much liquid holds it. */
const LEFT_OUT = new RegExp(`\\/\\s*\\d*\\s*ml\\b|\\b(${WRITTEN_FORMS})\\b`, 'gi');

function isNameOf(name: string, text: string): boolean {
  const said = plainName(text);
  if (said === plainName(name)) return said !== '';
  return /\d/.test(said) && said === plainName(name.replace(LEFT_OUT, ''));
}

/** A search goes by how names begin, so its only answer may still be another medicine. */
function isHeardIn(said: string, product: Candidate): boolean {
  const [medicine = ''] = plainWords(said);
  return firstWords(product).some((word) => soundsAlike(soundsOf(medicine), soundsOf(word)));
}

/** What a medicine is called by: "dolo" and "paracetamol" for "TAB DOLO 650". */
function firstWords({ name, genericName }: Candidate): string[] {
  return [name, genericName ?? ''].flatMap((text) => plainWords(text.replace(FORM_IN_FRONT, '')).slice(0, 1));
}

/** "SR", "D" and "Plus" make another medicine of one. */
const VARIANT = /^(?:[a-z]{1,3}|active|advance|cold|extra|forte|junior|night|plus|ultra)$/;
/** As short, but said of any medicine. */
const SAID_OF_ALL = [
  'tab',
  'cap',
  'syp',
  'inj',
  'gel',
  'mg',
  'mcg',
  'gm',
  'g',
  'ml',
  'iu',
  's',
  'ip',
  'bp',
  'usp',
];

/** Whether the catalogue's name tells of more than what was said: "Glyciz 500" may not be "Glyciz 500 SR". */
function isVariant(said: string, productName: string): boolean {
  const sounds = plainWords(said).map(soundsOf);
  const isSaid = (kind: string) =>
    sounds.some((sound) => sound === soundsOf(kind) || isSpelledOut(sound, kind));
  return !kindWords(productName).every(isSaid);
}

/** The words of a product's name that tell it from others of that name: "SR", "Plus". */
export function kindWords(productName: string): string[] {
  // What stands in brackets is the maker.
  const title = productName.replace(/\(.*?\)/g, '').replace(FORM_IN_FRONT, '');
  const [, ...others] = plainWords(title);
  return others.filter((word) => VARIANT.test(word) && !SAID_OF_ALL.includes(word));
}

/** Whether a product's name only holds the one that was said: "Met 500" is neither "Metrogyl 500" nor "Galvus Met 500". */
function isPartOfName(said: string, product: Candidate): boolean {
  const [medicine = ''] = plainWords(said.replace(FORM_IN_FRONT, ''));
  const isShort = /^[a-z]{1,4}$/.test(medicine);
  return (
    !firstWords(product).includes(medicine) &&
    plainWords(product.name).some((word) => word === medicine || (isShort && word.startsWith(medicine)))
  );
}

const NUMBER = /\d+(?:\.\d+)?/g;

/**
 * Whether a product can't be what was said or written, although a search for it finds the product: another strength, a
 * mixture with something else, or a medicine whose name only ends alike.
 */
export function isAnotherMedicine(said: string, productName: string): boolean {
  const words = plainWords(said);
  return (
    hasOtherStrength(said, productName) || isMixture(words, productName) || isInsideWord(words, productName)
  );
}

/** "Amlodipine 5 mg" isn't "Amlodipine 50 mg". */
function hasOtherStrength(said: string, productName: string): boolean {
  const numbers: string[] = productName.match(NUMBER) ?? [];
  const isPartOnly = (number: string) =>
    !numbers.includes(number) && numbers.some((longer) => longer.includes(number));
  return said.match(NUMBER)?.some(isPartOnly) ?? false;
}

/** "Amlodipine" isn't "Amlodipine + Atenolol". */
function isMixture(words: string[], productName: string): boolean {
  const ingredients = productName.split('+').map((ingredient) => plainWords(ingredient)[0] ?? '');
  const named = ingredients.filter((ingredient) => words.includes(ingredient));
  return named.length > 0 && named.length < ingredients.length;
}

/** "Prednisolone" isn't "Methylprednisolone", nor "Vitamin C" the "Vitamin E" that comes in capsules. */
function isInsideWord(words: string[], productName: string): boolean {
  const named = plainWords(productName);
  const beginsWith = (word: string) =>
    named.some((other) => (word.length === 1 ? other === word : other.startsWith(word)));
  return words.some((word) => !beginsWith(word) && named.some((other) => other.includes(word)));
}
