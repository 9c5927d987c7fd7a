import type { Product } from './product';
import { isDevanagari, soundsOf } from './soundsOf';

/** Blanks and signs, and the place between a number and its unit: "500mg" is "500 mg". */
const WORD_BREAK = /[\s,/()+-]+|(?<=\d)(?=\p{L})/u;

/** Products are never changed in place, so what their names sound like is worked out once. */
const spokenNames = new WeakMap<Product, string[]>();

const { compare } = new Intl.Collator('en', { numeric: true });

/**
 * Whose name or generic name holds every word of the search, also when it was spoken and written in Hindi. Of those
 * that are equally close to it, what sells most comes first.
 */
export function searchProducts(
  products: Product[],
  search: string,
  soldOf: (product: Product) => number = () => 0,
): Product[] {
  const words = wordsOf(search);
  const text = words.join(' ');
  const beginnings = words.map((_, last) => words.slice(0, last + 1).join(' '));
  return products
    .filter((product) => words.every((word) => isFound(word, product)))
    .map((product) => {
      const name = wordsOf(product.name).join(' ');
      // "Cetirizine" means the medicine of that name before its mixtures with others.
      const isMeant = name === text || product.genericName?.toLowerCase() === text;
      const likeness = beginnings.filter((beginning) => name.startsWith(beginning)).length + Number(isMeant);
      return { product, likeness, sold: words.length > 0 ? soldOf(product) : 0 };
    })
    .sort((a, b) => b.likeness - a.likeness || b.sold - a.sold || compare(a.product.name, b.product.name))
    .map(({ product }) => product);
}

function wordsOf(text: string): string[] {
  return text.toLowerCase().split(WORD_BREAK).filter(Boolean);
}

function isFound(word: string, product: Product): boolean {
  const { name, genericName } = product;
  if (!isDevanagari(word)) return `${name} ${genericName}`.toLowerCase().includes(word);
  const sounds = soundsOf(word);
  return sounds !== '' && spokenName(product).some((spoken) => spoken.startsWith(sounds));
}

function spokenName(product: Product): string[] {
  const known = spokenNames.get(product);
  if (known) return known;
  const spoken = `${product.name} ${product.genericName ?? ''}`.split(WORD_BREAK).map(soundsOf);
  spokenNames.set(product, spoken);
  return spoken;
}
