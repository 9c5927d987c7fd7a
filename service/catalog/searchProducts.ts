import { comesInStrips } from '@/features/catalog/products/baseUnits';
import { isPack, nameWords } from '@/features/catalog/products/nameWords';
import { addDays, todayIst } from '@/format/dates';

import type { Product } from './product';
import { closest, compareWith, listed } from './searchedWords';
import { ownRecords } from '../records/records';
import type { Service } from '../server/service';
import { isSellable } from '../stock/sellingOrder';

type Owner = Pick<Product, 'organizationId'>;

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
    const today = todayIst(service.now());
    const isInStock = ({ id }: Product) =>
      branchId !== undefined && isSellable(service.state, branchId, id, today);
    const found = searchProducts(ownRecords(service.state.products, owner), search, {
      soldOf,
      isInStock,
      byEar: query.byEar === 'true',
    });
    const active = found.filter(({ isActive }) => isActive);
    // Who asks for the inactive ones looks for them, so they stand before the thousands that are sold.
    const inactive = query.includeInactive === 'true' ? found.filter(({ isActive }) => !isActive) : [];
    return [...inactive, ...active];
  };
}

interface SearchOptions {
  soldOf?: (product: Product) => number;
  isInStock?: (product: Product) => boolean;
  /**
   * Also finds names that only sound like the search ("crosin" for "Crocin") when none is written like it. For
   * people, who see at once what was found; a bill that a machine has read must not be matched so.
   */
  byEar?: boolean;
}

const BETWEEN_WORDS = /(?<=[\p{L}\p{M}])[\s-]+(?=\p{L})/gu;

/**
 * Finds the products whose name or generic name holds every word of the search, also when it was spoken and
 * written in Hindi. The order: the strength that was typed, words that begin like the typed ones, a medicine
 * alone before its mixtures and other kinds, what is in stock, what sells most.
 */
export function searchProducts(
  products: Product[],
  search: string,
  { byEar = false, ...options }: SearchOptions = {},
): Product[] {
  const found = findProducts(products, search, options);
  if (found.length > 0 || !byEar) return found;
  const heard = findProducts(products, search, { ...options, byEar });
  // "Band aid" also finds "Bandaid".
  return heard.length > 0 ? heard : findProducts(products, search.replace(BETWEEN_WORDS, ''), options);
}

function findProducts(
  products: Product[],
  search: string,
  { soldOf = () => 0, isInStock = () => true, byEar = false }: SearchOptions,
): Product[] {
  const typed = nameWords(search);
  const packs = typed.map(isPack);
  const sought = typed.map((word) => compareWith(word, byEar));
  const ranksOf = (product: Product): number[] | null => {
    if (sought.length === 0) return [soldOf(product)];
    const known = listed(product);
    const { name, pairs, isMixture, isInAnyPack, kinds } = known;
    const closeness: number[] = [];
    for (const [at, closenessOf] of sought.entries()) {
      const isSame = pairs.has(typed[at] ?? '') || (packs[at] && isInAnyPack);
      const close = isSame ? 3 : closest(known, closenessOf);
      // Most products lack the first word already, and needn't be compared with the others.
      if (close === 0) return null;
      closeness.push(close);
    }
    const isUnsaid = (kind: string) => !sought.some((closenessOf) => closenessOf(kind) > 1);
    const differs = sought.findIndex((closenessOf, at) => closenessOf(name[at] ?? '') < 2);
    return [
      closeness.reduce((sum, one) => sum + one),
      differs < 0 ? sought.length : differs,
      // Who typed a whole name means that product.
      Number(name.join(' ') === typed.join(' ')),
      Number(!isMixture),
      -kinds.filter(isUnsaid).length,
      Number(isInStock(product)),
      soldOf(product),
      // Decides in a new shop, where nothing was sold yet.
      Number(comesInStrips(product.baseUnit)),
    ];
  };
  return products
    .flatMap((product) => {
      const ranks = ranksOf(product);
      return ranks ? [{ product, ranks }] : [];
    })
    .sort((a, b) => compareRanks(a.ranks, b.ranks) || compare(a.product.name, b.product.name))
    .map(({ product }) => product);
}

function compareRanks(one: number[], other: number[]): number {
  const differs = one.findIndex((rank, at) => rank !== other[at]);
  return (other[differs] ?? 0) - (one[differs] ?? 0);
}

/** How far back sales count for what sells most. */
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
