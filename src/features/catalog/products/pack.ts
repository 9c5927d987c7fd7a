import type { ApiClient } from '@/api/createApiClient';

import type { Product } from './product';

/** A size in which a product is sold: a strip, a box of strips, a bottle. */
export interface ProductPack {
  id: string;
  name: string;
  /** Base units in one pack; it never changes. */
  unitsPerPack: number;
  isDefault: boolean;
  isActive: boolean;
}

export type NewPack = Pick<ProductPack, 'name' | 'unitsPerPack'>;

export const LONGEST_PACK_NAME = 100;
export const MOST_UNITS_PER_PACK = 100_000;

/** Whether a typed number of units can be a pack's: a whole number above 0. */
export function isPackSize(units: string): boolean {
  return /^[1-9]\d*$/.test(units);
}

/** The packs that are still sold. */
export function activePacks({ packs }: { packs: ProductPack[] }): ProductPack[] {
  return packs.filter(({ isActive }) => isActive);
}

/** The pack that is sold unless another one is chosen: the one marked so, else the first. */
export function defaultPack(packs: readonly ProductPack[]): ProductPack | undefined {
  return packs.find(({ isDefault }) => isDefault) ?? packs[0];
}

/** Whether a pack can be taken out of use. The default one can't before another has taken its place. */
export function mayRetirePack({ isDefault }: ProductPack): boolean {
  return !isDefault;
}

const packsOf = (productId: string) => `/api/v1/catalog/products/${productId}/packs`;

export function addPack(api: ApiClient, id: string, pack: NewPack): Promise<Product> {
  return api.post(packsOf(id), pack);
}

export function renamePack(api: ApiClient, id: string, packId: string, name: string): Promise<Product> {
  return api.put(`${packsOf(id)}/${packId}`, { name });
}

export function makePackDefault(api: ApiClient, id: string, packId: string): Promise<Product> {
  return api.post(`${packsOf(id)}/${packId}/default`);
}

/** Takes a pack out of use, and its barcodes with it. */
export function retirePack(
  api: ApiClient,
  id: string,
  packId: string,
  idempotencyKey: string,
): Promise<Product> {
  return api.post(`${packsOf(id)}/${packId}/retire`, undefined, { idempotencyKey });
}
