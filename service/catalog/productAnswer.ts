/*
 * Builds an answer from the stored product: it adds a flag for a missing HSN code, the description
 * from the tax master (null without a match) and, on each barcode, the current name of its pack
 * instead of packId.
 */
import type { Product as ProductAnswer } from '@/features/catalog/products/product';

import type { Product } from './product';
import type { State } from '../records/state';
import { hsnCodeId } from '../tax/hsnCode';

/** The product with what follows from its packs and from the tax master. */
export function productAnswer({ hsnCodes }: State, product: Product): ProductAnswer {
  const { organizationId, hsnCode, packs, barcodes } = product;
  return {
    ...product,
    incomplete: !hsnCode,
    hsnDescription: hsnCodes.get(hsnCodeId(organizationId, hsnCode))?.description ?? null,
    barcodes: barcodes.map(({ packId, ...barcode }) => ({
      ...barcode,
      packName: packs.find(({ id }) => id === packId)?.name ?? '',
    })),
  };
}
