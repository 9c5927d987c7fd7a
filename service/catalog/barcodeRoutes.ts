import { randomUUID } from 'node:crypto';

import type { DecodedBarcode } from '@/devices/scanning/barcodeScanner';
import type { BarcodeMatch } from '@/features/catalog/products/barcode';
import type { NewBarcode } from '@/features/catalog/products/productChanges';

import { checkBarcode, productWithBarcode } from './barcode';
import { changeProduct } from './changeProducts';
import { packOf } from './pack';
import { defaultPackOf } from './product';
import { readBarcodes } from './readBarcodes';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { imageOf } from '../server/imageOf';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

/** Finds products by their barcodes, reads barcodes on photos, and gives products theirs. */
export function barcodeRoutes({ get, post }: Api, { state }: Service): void {
  const products = byId(state.products, 'product.not_found');

  get('/catalog/barcodes/:code', 'catalog.view', ({ user, params: { code = '' } }): BarcodeMatch => {
    const product =
      productWithBarcode(state, user, code) ??
      refuse('barcode.not_found', {
        detail: `No product has barcode ${code}. Search by name, or add the barcode to the product.`,
      });
    return { productId: product.id, productName: product.name };
  });

  post(
    '/catalog/barcodes/decode',
    'catalog.view',
    async ({ body }): Promise<{ results: DecodedBarcode[] }> => ({
      results: await readBarcodes(imageOf(body, 'barcode.image_invalid')),
    }),
  );

  post('/catalog/products/:id/barcodes', 'catalog.manage', products, (product, { body }) => {
    const { code: typed, kind, packId } = body as NewBarcode;
    const pack = packId ? packOf(product, packId) : defaultPackOf(product);
    if (!pack?.isActive) {
      refuse('product.pack_inactive', { detail: 'Barcodes can only point at a pack in use.' });
    }
    const code = checkBarcode(state, product, typed, kind);
    const barcode = { id: randomUUID(), code, kind, packId: pack.id, isActive: true };
    return changeProduct(state, product, { barcodes: [...product.barcodes, barcode] });
  });

  post(
    '/catalog/products/:id/barcodes/:barcodeId/retire',
    'catalog.manage',
    products,
    (product, { params }) => {
      const barcode =
        product.barcodes.find(({ id }) => id === params.barcodeId) ??
        refuse('barcode.not_found', { detail: 'Barcode not found on this product.' });
      return changeProduct(state, product, {
        barcodes: product.barcodes.map((one) => (one === barcode ? { ...one, isActive: false } : one)),
      });
    },
  );
}
