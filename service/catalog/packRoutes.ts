/*
 * Each route finds the product by the id in its path, lets a pack function work out the changed
 * fields, and hands these to changeProduct. That stores them as the next version and answers the
 * product with its packs and barcodes. A refusal in the pack function comes before the store, so
 * the product stays as it was.
 */
import type { NewPack } from '@/features/catalog/products/productChanges';

import { newPack, withDefaultPack, withoutPack, withPackName } from './pack';
import { changeProduct, type Product } from './product';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import type { Service } from '../server/service';

/** The packs of a product. Every change answers the whole product. */
export function packRoutes({ post, put }: Api, { state }: Service): void {
  const products = byId(state.products, 'product.not_found');
  const change = (product: Product, changes: Partial<Product>) => changeProduct(state, product, changes);

  // The present packs go along to newPack because they decide two things: whether the name is
  // free, and whether this pack is the first and so the default.
  post('/catalog/products/:id/packs', 'catalog.manage', products, (product, { body }) =>
    change(product, { packs: [...product.packs, newPack(body as NewPack, product.packs)] }),
  );

  put('/catalog/products/:id/packs/:packId', 'catalog.manage', products, (product, { params, body }) =>
    change(product, withPackName(product, params.packId, (body as NewPack).name)),
  );

  post('/catalog/products/:id/packs/:packId/default', 'catalog.manage', products, (product, { params }) =>
    change(product, withDefaultPack(product, params.packId)),
  );

  post('/catalog/products/:id/packs/:packId/retire', 'catalog.manage', products, (product, { params }) =>
    change(product, withoutPack(product, params.packId)),
  );
}
