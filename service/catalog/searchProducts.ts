import { containsDevanagari } from '@/features/catalog/spokenNames/devanagari';
import { hasSameVowel, hear, soundsAlike, type HeardWord } from '@/features/catalog/spokenNames/soundsOf';
import { addDays, todayIst } from '@/format/dates';
import { asciiDigits } from '@/format/typed';

import type { Product } from './product';
import { ownRecords } from '../records/records';
import type { Service } from '../server/service';

type Owner = Pick<Product, 'organizationId'>;

/** Blanks and signs, and the place between a number and its unit: "500mg" is "500 mg". */
const WORD_BREAK = /[\s,/()+-]+|(?<=\d)(?=\p{L})/u;

/** Products are never changed in place, so what their names sound like is worked out once. */
const spokenNames = new WeakMap<Product, HeardWord[]>();

const { compare } = new Intl.Collator('en', { numeric: true });

interface ListQuery {
  search?: string;
  sortBy?: string;
  byEar?: string;
  includeInactive?: string;
}

/** Lists the catalogue by name, or what a search finds in it. */
export function createProductList(service: Pick<Service, 'state' | 'now'>) {
  const billCounts = createBillCounts(service);

  return function listProducts(owner: Owner, branchId: string | undefined, query: ListQuery): Product[] {
    const { search = '', sortBy } = query;
    const sold = branchId && (search || sortBy === 'sales') ? billCounts(branchId) : undefined;
    const soldOf = ({ id }: Product) => sold?.get(id) ?? 0;
    const find = (byEar: boolean) =>
      searchProducts(ownRecords(service.state.products, owner), search, { soldOf, byEar });
    const written = find(false);
    // A person sees at once what was found for "crosin"; a bill that was read by a machine must not.
    const found = written.length === 0 && query.byEar === 'true' ? find(true) : written;
    const active = found.filter(({ isActive }) => isActive);
    // Who asks for the inactive ones looks for them, so they stand before the thousands that are sold.
    const inactive = query.includeInactive === 'true' ? found.filter(({ isActive }) => !isActive) : [];
    return [...inactive, ...active];
  };
}

interface SearchOptions {
  soldOf?: (product: Product) => number;
  /** Compares the sounds of English words, too, as "crosin" for "Crocin". */
  byEar?: boolean;
}

/**
 * Whose name or generic name holds every word of the search, also when it was spoken and written in Hindi. Of those
 * that are equally close to it, what sells most comes first.
 */
export function searchProducts(
  products: Product[],
  search: string,
  { soldOf = () => 0, byEar = false }: SearchOptions = {},
): Product[] {
  const words = wordsOf(asciiDigits(search));
  const tests = words.map((word) => finderOf(word, byEar));
  const text = words.join(' ');
  const beginnings = words.map((_, last) => words.slice(0, last + 1).join(' '));
  return products
    .filter((product) => tests.every((isFoundIn) => isFoundIn(product)))
    .map((product) => {
      const name = wordsOf(product.name).join(' ');
      // "Cetirizine" means the medicine of that name before its mixtures with others.
      const isMeant = name === text || product.genericName?.toLowerCase() === text;
      const likeness = beginnings.filter((beginning) => name.startsWith(beginning)).length + Number(isMeant);
      return { product, likeness, sold: soldOf(product) };
    })
    .sort((a, b) => b.likeness - a.likeness || b.sold - a.sold || compare(a.product.name, b.product.name))
    .map(({ product }) => product);
}

function wordsOf(text: string): string[] {
  return text.toLowerCase().split(WORD_BREAK).filter(Boolean);
}

function finderOf(word: string, byEar: boolean): (product: Product) => boolean {
  const isWord = /\p{L}/u.test(word);
  if (!containsDevanagari(word) && !(byEar && isWord)) {
    return ({ name, genericName }) => `${name} ${genericName}`.toLowerCase().includes(word);
  }
  const said = hear(word);
  return (product) => spokenName(product).some((spoken) => beginsAlike(said, spoken));
}

/** Half the catalogue begins like two letters. */
const SHORTEST_BEGINNING = 3;

/** Whether a word begins as what was said or typed; when that is short, it has to be the whole word. */
function beginsAlike(said: HeardWord, word: HeardWord): boolean {
  if (said.letters < SHORTEST_BEGINNING) {
    // "विटामिन डी" is "Vitamin D3".
    return soundsAlike(said, { ...word, consonants: word.consonants.replace(/\d+$/, '') });
  }
  return said.consonants !== '' && word.consonants.startsWith(said.consonants) && hasSameVowel(said, word);
}

function spokenName(product: Product): HeardWord[] {
  const known = spokenNames.get(product);
  if (known) return known;
  const spoken = wordsOf(`${product.name} ${product.genericName ?? ''}`).map(hear);
  spokenNames.set(product, spoken);
  return spoken;
}

/** So far back it counts what sells most. */
const SOLD_WITHIN_DAYS = 30;

type Counts = Map<string, number>;

/** Gives by product on how many bills of a branch it stood in the month before today; counted once a day. */
function createBillCounts({ state, now }: Pick<Service, 'state' | 'now'>): (branchId: string) => Counts {
  const known = new Map<string, { today: string; counts: Counts }>();

  return function billCounts(branchId) {
    const today = todayIst(now());
    const earlier = known.get(branchId);
    if (earlier?.today === today) return earlier.counts;
    const counts: Counts = new Map();
    for (let daysAgo = 1; daysAgo <= SOLD_WITHIN_DAYS; daysAgo += 1) {
      const bills = state.invoices.where({ branchId, invoiceDate: addDays(today, -daysAgo) });
      for (const { productId } of bills.flatMap(({ lines }) => lines)) {
        counts.set(productId, (counts.get(productId) ?? 0) + 1);
      }
    }
    known.set(branchId, { today, counts });
    return counts;
  };
}
