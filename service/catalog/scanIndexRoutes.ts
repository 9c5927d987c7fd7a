import { createHash } from 'node:crypto';

import type { Product } from './product';
import { ownRecords } from '../records/ownRecords';
import type { Api } from '../server/api';
import type { Service } from '../server/service';

/** What a device needs to match barcodes and names by itself. */
interface ScanIndex {
  version: string;
  products: { id: string; name: string; barcodes: string[] }[];
}

export function scanIndexRoutes({ get }: Api, { state }: Service): void {
  /** A device asks again with the version that it has. */
  get('/catalog/scan-index', 'catalog.view', ({ user, reply }): ScanIndex => {
    const index = ownRecords(state.products, user)
      .filter(({ isActive }) => isActive)
      .map(({ id, name, barcodes }) => ({ id, name, barcodes: activeCodes(barcodes) }));
    const version = createHash('sha256').update(JSON.stringify(index)).digest('hex').slice(0, 16);
    reply.header('etag', `"${version}"`);
    return { version, products: index };
  });
}

function activeCodes(barcodes: Product['barcodes']): string[] {
  return barcodes.filter(({ isActive }) => isActive).map(({ code }) => code);
}
