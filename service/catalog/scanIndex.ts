import { createHash } from 'node:crypto';

import type { Product } from './product';
import { ownRecords } from '../records/records';
import type { State } from '../records/state';

/** What a device needs to match barcodes and names by itself. */
export interface ScanIndex {
  /** Another one as soon as anything in it is different. */
  version: string;
  products: { id: string; name: string; barcodes: string[] }[];
}

/** All that is sold, under the barcodes in use. */
export function scanIndex(state: State, owner: Pick<Product, 'organizationId'>): ScanIndex {
  const products = ownRecords(state.products, owner)
    .filter(({ isActive }) => isActive)
    .map(({ id, name, barcodes }) => ({
      id,
      name,
      barcodes: barcodes.filter(({ isActive }) => isActive).map(({ code }) => code),
    }));
  const version = createHash('sha256').update(JSON.stringify(products)).digest('hex').slice(0, 16);
  return { version, products };
}
