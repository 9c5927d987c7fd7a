import type { NewPack } from '@/features/catalog/products/productChanges';

import { changeProduct } from './changeProducts';
import { checkPackName, newPack, packOf } from './pack';
import type { Product } from './product';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

/** The packs of a product. Every change answers the whole product. */
export function packRoutes({ post, put }: Api, { state }: Service): void {
  const products = byId(state.products, 'product.not_found');
  const change = (product: Product, changes: Partial<Product>) => changeProduct(state, product, changes);

  post('/catalog/products/:id/packs', 'catalog.manage', products, (product, { body }) =>
    change(product, { packs: [...product.packs, newPack(body as NewPack, product.packs)] }),
  );

  put('/catalog/products/:id/packs/:packId', 'catalog.manage', products, (product, { params, body }) => {
    const pack = packOf(product, params.packId);
    const others = product.packs.filter((other) => other !== pack);
    const name = checkPackName((body as NewPack).name, others);
    return change(product, { packs: withChange(product.packs, pack, { name }) });
  });

  post('/catalog/products/:id/packs/:packId/default', 'catalog.manage', products, (product, { params }) => {
    const pack = packOf(product, params.packId);
    if (!pack.isActive) refuse('product.pack_inactive', { detail: "A retired pack can't be the default." });
    return change(product, { packs: product.packs.map((one) => ({ ...one, isDefault: one === pack })) });
  });

  post('/catalog/products/:id/packs/:packId/retire', 'catalog.manage', products, (product, { params }) => {
    const pack = packOf(product, params.packId);
    if (pack.isDefault) refuse('product.default_pack_required');
    return change(product, {
      packs: withChange(product.packs, pack, { isActive: false }),
      barcodes: product.barcodes.map((code) =>
        code.packId === pack.id ? { ...code, isActive: false } : code,
      ),
    });
  });
}

function withChange<Part extends object>(parts: Part[], changed: Part, changes: Partial<Part>): Part[] {
  return parts.map((part) => (part === changed ? { ...part, ...changes } : part));
}
