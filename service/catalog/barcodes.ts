/*
 * Answers which product of the user's pharmacy has a barcode, and which barcodes a photo shows.
 */
import { readBarcodes } from './readBarcodes';
import { ownRecords } from '../records/ownRecords';
import type { Api } from '../server/api';
import { imageOf } from '../server/imageOf';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

export function barcodeRoutes({ get, post }: Api, { state }: Service): void {
  get('/catalog/barcodes/:code', 'catalog.view', ({ user, params }) => {
    // Compares the code exactly as typed in the path, so another spelling of the same number finds
    // nothing. A barcode out of use doesn't count either.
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
