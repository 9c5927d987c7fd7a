import { createHash } from 'node:crypto';

import type { ScanIndex } from '@/platform/nativeModules';

import type { Product } from './product';
import { ownRecords } from '../records/records';
import type { State } from '../records/state';

/**
 * The products in use with their barcodes, for devices that look codes up themselves. `version` changes with
 * the list.
 */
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
