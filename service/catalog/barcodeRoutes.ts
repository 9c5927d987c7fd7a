/*
 * Connects HTTP paths to the catalogue's barcode functions. The handlers take the user, the path
 * or the body from a request and pass them on, so lookup, decoding and label layout happen in the
 * functions they call. Reading asks for 'catalog.view', while printing labels asks for
 * 'catalog.manage'.
 */
import type { DecodedBarcode } from '@/devices/scanning/scanResult';
import type { LabelRequest } from '@/features/catalog/products/labelSheet';
import type { ScanIndex } from '@/platform/nativeModules';

import { findBarcode } from './barcode';
import { readBarcodes } from './barcodePictures';
import { labelSheets } from './labelSheet';
import { scanIndex } from './scanIndex';
import type { Api } from '../server/api';
import { imageOf } from '../server/imageOf';
import type { Service } from '../server/service';

/** Finds products by their barcodes, reads barcodes on photos, and prints them on labels. */
export function barcodeRoutes({ get, post }: Api, service: Service): void {
  const { state } = service;
  get('/catalog/barcodes/:code', 'catalog.view', ({ user, params: { code = '' } }) =>
    findBarcode(state, user, code),
  );

  post(
    '/catalog/barcodes/decode',
    'catalog.view',
    async ({ body }): Promise<{ results: DecodedBarcode[] }> => ({
      results: await readBarcodes(imageOf(body, 'barcode.image_invalid')),
    }),
  );

  /** A device asks again with the version that it has. */
  get('/catalog/scan-index', 'catalog.view', ({ user, reply }): ScanIndex => {
    const index = scanIndex(state, user);
    // An ETag has to stand in double quotes, so they are added here, while the body carries the
    // bare version.
    reply.header('etag', `"${index.version}"`);
    return index;
  });

  post('/catalog/labels/print/html', 'catalog.manage', async ({ user, body, reply }) => {
    const sheets = await labelSheets(service, user, body as LabelRequest);
    // Without this type a browser would not show the returned string as a page.
    reply.type('text/html; charset=utf-8');
    return sheets;
  });
}
