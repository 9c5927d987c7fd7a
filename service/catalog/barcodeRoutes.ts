import type { DecodedBarcode } from '@/devices/scanning/barcodeScanner';
import type { BarcodeMatch } from '@/features/catalog/products/barcode';

import { productWithBarcode } from './barcode';
import { readBarcodes } from './readBarcodes';
import type { Api } from '../server/api';
import { imageOf } from '../server/imageOf';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

export function barcodeRoutes({ get, post }: Api, { state }: Service): void {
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
}
