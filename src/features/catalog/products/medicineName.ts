import { comesInStrips } from './baseUnits';
import { FORM, isPack, nameWords } from './nameWords';
import { soundsAlike, soundsLike, soundsOf } from '../spokenNames/soundsOf';

/** A product, as far as its name tells which medicine it is. */
export interface Named {
  name: string;
  baseUnit?: string;
}

interface Title {
  /** Those that tell which medicine it is. */
  words: string[];
  /** What it comes as: "tab", "syr". */
  forms: string[];
}

/** How much liquid holds a strength, which doctors leave out: "100 mg/5 ml". */
const PER_LIQUID = /\/[\s\d]*ml\b/gi;
/** How much is in a bottle, a tube or a packet; of less than 5 g it is the strength. */
const CONTENT = /(?<![\d.])(?:\d+(?:\.\d+)?\s*ml|(?:[5-9]|\d\d+)(?:\.\d+)?\s*gm?)\b/gi;

function titleOf(name: string, { baseUnit }: Pick<Named, 'baseUnit'>): Title {
  const words = nameWords(name.replace(PER_LIQUID, '')).filter(
    (word) => !(comesInStrips(baseUnit) && isPack(word)),
  );
  return {
    words: words.filter((word) => !FORM.test(word)),
    forms: words.filter((word) => FORM.test(word)).map((form) => form.replace('syp', 'syrup').slice(0, 3)),
  };
}

/** A name without how much is in the bottle or the tube: "Candid Cream" for "Candid Cream 20 gm". */
export function withoutContent(name: string): string {
  return name.replace(PER_LIQUID, '').replace(CONTENT, '');
}

/** The medicine's own name without its strength, kind and form: "augmentin" for "TAB AUGMENTIN 625". */
export function medicineIn(name: string): string {
  return titleOf(name, {}).words[0] ?? '';
}

/** Whether a name is that of a product, in whatever order and way of writing: "TAB PAN-40MG 15'S" is "Pan 40 Tab". */
export function isNameOf(text: string, product: Named): boolean {
  const [said, known] = [titleOf(text, product), titleOf(product.name, product)];
  const isSame =
    said.words.join('') === known.words.join('') ||
    (holdsAll(said.words, known.words) && holdsAll(known.words, said.words));
  // Beside a strength nobody needs to say what it comes as: "Pan 40", but not "Calpol" for "Calpol Syrup".
  const isFormSaid = said.forms.length > 0 || known.forms.length === 0 || /\d/.test(text);
  return said.words.length > 0 && isSame && isFormSaid && comesAs(said, known);
}

/** Whether a product's name holds the words of another, and begins with the same: "Glycomet SR" and "Glycomet 500 SR". */
export function isInName(text: string, product: Named): boolean {
  const [said, known] = [titleOf(text, product), titleOf(product.name, product)];
  const [medicine] = said.words;
  return (
    medicine !== undefined &&
    medicine === known.words[0] &&
    holdsAll(known.words, said.words) &&
    comesAs(said, known)
  );
}

/**
 * Whether a written name may be another one for a product, since one of them tells all that the other does: "AUGMENTIN
 * 625 TAB" for "Augmentin 625 Duo". Somebody has to look.
 */
export function isLike(written: string, product: Named): boolean {
  const said = titleOf(withoutContent(written), product);
  const known = titleOf(withoutContent(product.name), product);
  const isSame = (word: string, other: string) =>
    word === other || (/^\p{L}{3}/u.test(word) && soundsLike(soundsOf(word), soundsOf(other), true));
  const isTold = ({ words }: Title, by: Title) =>
    words.every((word) => by.words.some((other) => isSame(word, other) || isSame(other, word)));
  const [medicine = '', name = ''] = [said.words[0], known.words[0]];
  return (
    soundsAlike(soundsOf(medicine), soundsOf(name), true) &&
    comesAs(said, known) &&
    !isMixture(nameWords(product.name), written) &&
    (isTold(said, known) || isTold(known, said))
  );
}

/** "Amlodipine" isn't "Amlodipine + Atenolol". */
export function isMixture(words: string[], names: string): boolean {
  const ingredients = names.split('+').map((ingredient) => nameWords(ingredient)[0] ?? '');
  const named = ingredients.filter((ingredient) => words.includes(ingredient));
  return named.length > 0 && named.length < ingredients.length;
}

function holdsAll(words: string[], wanted: string[]): boolean {
  return wanted.every((word) => words.includes(word));
}

/** Whether nothing speaks against it that both come as the same: a syrup is no tablet. */
function comesAs(said: Title, known: Title): boolean {
  const isSaid = said.forms.length > 0 && known.forms.length > 0;
  return !isSaid || said.forms.some((form) => known.forms.includes(form));
}
