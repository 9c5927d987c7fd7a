import { isInName, isMixture, isNameOf, withoutContent, type Named } from './medicineName';
import { FORM, FORM_IN_FRONT, isPack, nameWords } from './nameWords';
import { containsDevanagari } from '../spokenNames/devanagari';
import { searchSpellings } from '../spokenNames/searchSpellings';
import { isSpelledOut, soundsAlike, soundsOf } from '../spokenNames/soundsOf';

interface Candidate extends Named {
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
  if (!closest || isNameOf(said, closest)) return closest;
  const isAnother =
    isVariant(said, closest.name) ||
    isOtherKind(said, closest) ||
    isPartOfName(said, closest) ||
    isMixture(nameWords(said), closest.genericName ?? '');
  return isAnother ? null : closest;
}

/**
 * The pick for a name on paper, which has to tell the strength as well: "Tab Telma" isn't "Telma 40", though the shop
 * may have no other.
 */
export function writtenPick<Found extends Candidate>(written: string, found: readonly Found[]): Found | null {
  const pick = confidentPick(written, found);
  const words = nameWords(written);
  const isStrengthWritten = nameWords(withoutContent(pick?.name ?? ''))
    .filter((word) => /^\d/.test(word) && !isPack(word))
    .every((strength) => words.includes(strength));
  return isStrengthWritten ? pick : null;
}

/** The product that comes closest to a name, perhaps another kind of the medicine: "Cetriz D" for "Cetriz". */
function closestProduct<Found extends Candidate>(said: string, found: readonly Found[]): Found | null {
  const spellings = searchSpellings(said);
  const active = found.filter(({ isActive }) => isActive !== false);
  const possible = active.filter(({ name }) => !spellings.some((text) => isAnotherMedicine(text, name)));
  const [only] = active.length === 1 ? possible : [];
  if (only && (!containsDevanagari(said) || isHeardIn(said, only))) return only;

  const onlyOne = (isMeant: (text: string, product: Candidate) => boolean) => {
    const [meant, another] = possible.filter((product) => spellings.some((text) => isMeant(text, product)));
    return another ? null : (meant ?? null);
  };
  // "Paracetamol 650 mg Tablets" is that product, also when others add their maker to the name.
  return onlyOne(isNameOf) ?? onlyOne(isInName);
}

/** A search goes by how names begin, so its only answer may still be another medicine. */
function isHeardIn(said: string, product: Candidate): boolean {
  const [medicine = ''] = nameWords(said);
  return firstWords(product).some((word) => soundsAlike(soundsOf(medicine), soundsOf(word)));
}

/** What a medicine is called by: "dolo" and "paracetamol" for "TAB DOLO 650". */
function firstWords({ name, genericName }: Candidate): string[] {
  return [name, genericName ?? ''].flatMap((text) => nameWords(text.replace(FORM_IN_FRONT, '')).slice(0, 1));
}

/** "SR", "D" and "Plus" make another medicine of one. */
const VARIANT = /^(?:[a-z]{1,3}|active|advance|cold|extra|forte|junior|night|plus|ultra)$/;

/** Whether the catalogue's name tells of more than what was said: "Glyciz 500" may not be "Glyciz 500 SR". */
function isVariant(said: string, productName: string): boolean {
  const sounds = nameWords(said).map(soundsOf);
  const isSaid = (kind: string) =>
    sounds.some((sound) => sound === soundsOf(kind) || isSpelledOut(sound, kind));
  return !kindWords(productName).every(isSaid);
}

/** Whether a kind was said that the product isn't: "Glycomet M" isn't "Glycomet", which a search finds by its metformin. */
function isOtherKind(said: string, { name, genericName }: Candidate): boolean {
  const known = nameWords(`${name} ${genericName ?? ''}`);
  return kindWords(said).some((kind) => !known.includes(kind));
}

/** The words of a product's name that tell it from others of that name: "SR", "Plus". */
export function kindWords(productName: string): string[] {
  // What stands in brackets is the maker.
  const title = productName.replace(/\(.*?\)/g, '').replace(FORM_IN_FRONT, '');
  const [, ...others] = nameWords(title);
  return others.filter((word) => VARIANT.test(word) && !FORM.test(word));
}

/** Whether a product's name only holds the one that was said: "Met 500" is neither "Metrogyl 500" nor "Galvus Met 500". */
function isPartOfName(said: string, product: Candidate): boolean {
  const [medicine = ''] = nameWords(said.replace(FORM_IN_FRONT, ''));
  const isShort = /^[a-z]{1,4}$/.test(medicine);
  return (
    !firstWords(product).includes(medicine) &&
    nameWords(product.name).some((word) => word === medicine || (isShort && word.startsWith(medicine)))
  );
}

/**
 * Whether a product can't be what was said or written, although a search for it finds the product: another strength, a
 * mixture with something else, or a medicine whose name only ends alike.
 */
export function isAnotherMedicine(said: string, productName: string): boolean {
  const words = nameWords(said);
  const named = nameWords(productName);
  return hasOtherStrength(words, named) || isMixture(words, productName) || isInsideWord(words, named);
}

/** "Amlodipine 5 mg" isn't "Amlodipine 50 mg". */
function hasOtherStrength(words: string[], named: string[]): boolean {
  const isPartOnly = (word: string) =>
    /^\d/.test(word) && !named.includes(word) && named.some((longer) => longer.includes(word));
  return words.some(isPartOnly);
}

/** "Prednisolone" isn't "Methylprednisolone", nor "Vitamin C" the "Vitamin E" that comes in capsules. */
function isInsideWord(words: string[], named: string[]): boolean {
  const beginsWith = (word: string) =>
    named.some((other) => (word.length === 1 ? other === word : other.startsWith(word)));
  return words.some((word) => !beginsWith(word) && named.some((other) => other.includes(word)));
}
