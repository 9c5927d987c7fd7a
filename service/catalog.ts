import { createHash } from 'node:crypto';

import type { Api } from './api';
import type { Service } from './service';

export function catalogRoutes({ get }: Api, { state }: Service): void {
  /** What a device needs to match barcodes and names by itself; it asks again with the version that it has. */
  get('/catalog/scan-index', 'catalog.view', ({ user, reply }) => {
    const products = state.products
      .filter(({ organizationId }) => organizationId === user.organizationId)
      .map(({ id, name, barcodes }) => ({ id, name, barcodes }));
    const version = createHash('sha256').update(JSON.stringify(products)).digest('hex').slice(0, 16);
    reply.header('etag', `"${version}"`);
    return { version, products };
  });
}
