import type { DecodedBarcode } from '@/devices/scanning/scanResult';
import type { BarcodeMatch } from '@/features/catalog/products/barcode';
import type { NewBarcode } from '@/features/catalog/products/productChanges';

import { productWithBarcode, withBarcode, withoutBarcode } from './barcode';
import { changeProduct } from './product';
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

  post('/catalog/products/:id/barcodes', 'catalog.manage', products, (product, { body }) =>
    changeProduct(state, product, withBarcode(state, product, body as NewBarcode)),
  );

  post(
    '/catalog/products/:id/barcodes/:barcodeId/retire',
    'catalog.manage',
    products,
    (product, { params }) => changeProduct(state, product, withoutBarcode(product, params.barcodeId)),
  );
}
