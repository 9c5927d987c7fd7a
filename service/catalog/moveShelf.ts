/*
 * Renames a shelf by writing the new code to the products that stand on it. Both codes are checked
 * and an empty shelf is refused before the first product changes.
 */
import { checkShelfCode, type Product } from './product';
import { ownRecords } from '../records/records';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';

export interface ShelfMove {
  from?: string;
  to?: string;
}

/** Gives all products of one shelf the code of another one. */
export function moveShelf(
  { products }: State,
  owner: Pick<Product, 'organizationId'>,
  given: ShelfMove,
): { updated: number } {
  const codeOf = (typed = '') => checkShelfCode(typed) ?? refuse('product.shelf_code_invalid');
  const [from, to] = [codeOf(given.from), codeOf(given.to)];
  // Stored codes are compared in capitals, so "a1" is found for "A1"; products without a shelf
  // never match.
  const moved = ownRecords(products, owner).filter(({ shelfCode }) => shelfCode?.toUpperCase() === from);
  if (moved.length === 0) refuse('product.shelf_empty', { values: { from } });
  // The higher version tells a form opened earlier that its product has changed.
  for (const { id, version } of moved) products.change(id, { shelfCode: to, version: version + 1 });
  return { updated: moved.length };
}
