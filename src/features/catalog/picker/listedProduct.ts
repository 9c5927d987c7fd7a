import type { Product, ProductSummary } from '../products/product';

/** A product to pick: found by the server, or remembered from an earlier pick. */
export type ListedProduct = ProductSummary | Product;

/** The server gives no more of them for one search. */
export const MOST_LISTED = 20;

export function usualPackName(product: ListedProduct): string | null {
  if ('defaultPackName' in product) return product.defaultPackName;
  return product.packs.find(({ isDefault }) => isDefault)?.name ?? null;
}
