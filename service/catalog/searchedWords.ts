import { comesInStrips } from '@/features/catalog/products/baseUnits';
import { kindWords } from '@/features/catalog/products/confidentPick';
import { DOSAGE_FORM_ICONS } from '@/features/catalog/products/dosageForms';
import { isPack, nameWords } from '@/features/catalog/products/nameWords';
import { containsDevanagari } from '@/features/catalog/spokenNames/devanagari';
import { isSpelledOut, soundsLike, soundsOf } from '@/features/catalog/spokenNames/soundsOf';

import { writtenForm } from './importUnits';
import type { Product } from './product';

/** What a search compares of a product. */
interface Listed {
  /** Without "TAB" or "SYP" at the beginning, which says nothing about the medicine. */
  name: string[];
  /** Of its name, its generic name and what it comes as. */
  words: string[];
  /** What stands in brackets, mostly the maker: "vitamin d" isn't the Vitamin C of Dhavanta. */
  asides: string[];
  /** Neighbours in the name that many write as one: "gp1" for "GP 1". */
  pairs: Set<string>;
  /** Its name doesn't say which pack it is, or it comes in strips, which are all the same. */
  isInAnyPack: boolean;
  isMixture: boolean;
  /** Words such as "SR" and "Plus", which tell one medicine from another. */
  kinds: string[];
}

/** Products are never changed in place, so it is worked out once. */
const known = new WeakMap<Product, Listed>();

/** The words by which a search can find a product. */
export function listed(product: Product): Listed {
  const earlier = known.get(product);
  if (earlier) return earlier;
  const written = nameWords(product.name);
  const generic = nameWords(product.genericName ?? '');
  const forms = [product.dosageForm?.toLowerCase(), formOf(product.baseUnit), ...written.map(formOf)].filter(
    (form) => form !== undefined,
  );
  // "ORS" is how everybody calls oral rehydration salts.
  const initials = generic.length > 2 ? [generic.map((word) => word.charAt(0)).join('')] : [];
  const asides = nameWords(product.name.match(/\(.*?\)/g)?.join(' ') ?? '');
  const start = written.findIndex((word) => !formOf(word));
  const said = written.filter((word) => !asides.includes(word));
  const made = {
    name: written.slice(Math.max(start, 0)),
    words: [...new Set([...said, ...generic, ...forms, ...initials])],
    asides,
    pairs: new Set(said.slice(1).map((word, at) => `${said[at]}${word}`)),
    isInAnyPack: comesInStrips(product.baseUnit) || !written.some(isPack),
    kinds: kindWords(product.name),
    isMixture: `${product.name} ${product.genericName}`.includes('+'),
  };
  known.set(product, made);
  return made;
}

const DOSAGE_FORMS = Object.keys(DOSAGE_FORM_ICONS).map((form) => form.toLowerCase());

/** "syp" is "syrup"; undefined for a word that names no dosage form. */
function formOf(word: string): string | undefined {
  return writtenForm(word)?.toLowerCase() ?? DOSAGE_FORMS.find((form) => form === word);
}

/** The sounds of the words that stand in names. */
const sounds = new Map<string, string>();

function soundOfListed(word: string): string {
  const heard = sounds.get(word) ?? soundsOf(word);
  sounds.set(word, heard);
  return heard;
}

/** How close a product is to one word of the search; 0 when it has nothing of it. */
export function closest({ words, asides }: Listed, closenessOf: (word: string) => number): number {
  const isAside = asides.some((word) => closenessOf(word) > 1);
  return Math.max(Number(isAside), ...words.map(closenessOf));
}

/** Whether a word stands in the name of a product as it is; of a long one the beginning will do. */
export function isWordOf(product: Product, word: string): boolean {
  const known = listed(product);
  return (
    known.pairs.has(word) || closest(known, compareWith(word, false)) >= (/^\p{L}{4}/u.test(word) ? 2 : 3)
  );
}

/** Tells how close a listed word is to one of the search: the same, beginning with it, holding it, or not at all. */
export function compareWith(sought: string, byEar: boolean): (word: string) => number {
  const form = formOf(sought);
  const isNumber = /^\d/.test(sought);
  const asWritten = (word: string) => {
    if (word === sought || word === form) return 3;
    if (!isNumber && word.startsWith(sought)) return 2;
    // The "eno" in the middle of "Atenolol" says nothing.
    return Number((isNumber || sought.length > 4) && word.includes(sought));
  };
  if (isNumber || (!byEar && !containsDevanagari(sought))) return asWritten;

  const said = soundsOf(sought);
  const isTyped = !containsDevanagari(sought);
  const compared = new Map<string, number>();
  return (word) => {
    const closeness =
      compared.get(word) ??
      (isSpelledOut(said, word) ? 3 : asWritten(word) || asHeard(said, soundOfListed(word), isTyped));
    compared.set(word, closeness);
    return closeness;
  };
}

/**
 * How well what was said sounds like a word, from 0 to 3. "सेटिरिज़ीन" is most of "Levocetirizine", so it counts a
 * little.
 */
function asHeard(said: string, sound: string, isTyped: boolean): number {
  if (soundsLike(said, sound, isTyped)) return said === sound ? 3 : 2;
  return Number(sound.endsWith(said) && 2 * said.length > sound.length);
}
