import { readBarcodes } from './readBarcodes';
import type { Api } from '../api';
import { imageOf } from '../imageOf';
import { ownRecords } from '../ownRecords';
import { refuse } from '../refuse';
import type { Service } from '../service';

export function barcodeRoutes({ get, post }: Api, { state }: Service): void {
  get('/catalog/barcodes/:code', 'catalog.view', ({ user, params }) => {
    const hasCode = ({ code, isActive }: { code: string; isActive: boolean }) =>
      isActive && code === params.code;
    const product =
      ownRecords(state.products, user).find(({ barcodes }) => barcodes.some(hasCode)) ??
      refuse('barcode.not_found');
    return { productId: product.id, productName: product.name };
  });

  post('/catalog/barcodes/decode', 'catalog.view', async ({ body }) => ({
    results: await readBarcodes(imageOf(body, 'barcode.image_invalid')),
  }));
}
