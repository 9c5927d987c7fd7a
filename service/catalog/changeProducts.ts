/*
 * Applies one set of changes to a choice of products in two passes. The request and the new values
 * are checked first, then each product is looked up and its version compared, and not until the
 * whole choice has passed is the first one changed.
 */
import { MOST_CHANGED, type BulkChange } from '@/features/catalog/products/product';

import { checkMaker } from './manufacturer';
import { changeProduct, checkHsnCode, checkShelfCode, type Product } from './product';
import { ownRecord } from '../records/records';
import type { State } from '../records/state';
import { nextVersion } from '../server/nextVersion';
import { fieldMessage, refuse } from '../server/refuse';

/** Sets one thing on many products: on all of them, or on none when one can't have it or was changed meanwhile. */
export function changeProducts(
  state: State,
  owner: Pick<Product, 'organizationId'>,
  { products, hsnCode, manufacturerId, shelfCode }: BulkChange,
): { updated: number } {
  const invalid = (sentence: string) => refuse('validation_failed', { errors: { products: [sentence] } });
  if (products.length > MOST_CHANGED) {
    invalid(fieldMessage('chooseAtMostProductsAtA', { maxProducts: MOST_CHANGED }));
  }
  // A Set drops repeated ids: three entries with two different ids give 2 < 3, which is refused.
  if (new Set(products.map(({ id }) => id)).size < products.length) {
    invalid(fieldMessage('chooseEachProductOnce'));
  }
  if (!hsnCode && !manufacturerId && !shelfCode) invalid(fieldMessage('chooseAnHsnCodeAManufacturer'));

  // A value that is not given spreads to nothing, so that field stays as it is on the products.
  const changes: Partial<Product> = {
    ...(hsnCode && { hsnCode: checkHsnCode(state, owner, hsnCode) }),
    ...(manufacturerId && checkMaker(state, owner, manufacturerId)),
    ...(shelfCode && { shelfCode: checkShelfCode(shelfCode) }),
  };
  const chosen = products.map((given) => {
    const product = ownRecord(state.products, owner, given.id) ?? refuse('product.not_found');
    // Called for its check; the version it returns is not used here.
    nextVersion(product, given);
    return product;
  });
  for (const product of chosen) changeProduct(state, product, changes);
  return { updated: chosen.length };
}
