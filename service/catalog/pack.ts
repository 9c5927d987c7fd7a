import { randomUUID } from 'node:crypto';

import {
  activePacks,
  defaultPack,
  LONGEST_PACK_NAME,
  mayRetirePack,
  MOST_UNITS_PER_PACK,
  type NewPack,
  type ProductPack,
} from '@/features/catalog/products/pack';

import type { Product } from './product';
import { checkName } from '../server/checkName';
import { refuse } from '../server/refuse';

/** Makes a pack for a product that has these `others`; the first one becomes its default. */
export function newPack({ name, unitsPerPack }: NewPack, others: ProductPack[]): ProductPack {
  const checkedName = checkPackName(name, others);
  if (!Number.isInteger(unitsPerPack) || unitsPerPack < 1 || unitsPerPack > MOST_UNITS_PER_PACK) {
    refuse('product_pack.units_invalid', {
      field: 'unitsPerPack',
      values: { maxUnitsPerPack: MOST_UNITS_PER_PACK },
    });
  }
  return {
    id: randomUUID(),
    name: checkedName,
    unitsPerPack,
    isDefault: others.length === 0,
    isActive: true,
  };
}

/** The name of a retired pack is free again: units that were typed wrong can only be put right with a new pack. */
function checkPackName(typed: string, others: ProductPack[]): string {
  const name = checkName(typed, 'product_pack', LONGEST_PACK_NAME);
  const namesake = others.find((pack) => pack.isActive && pack.name.toLowerCase() === name.toLowerCase());
  return namesake
    ? refuse('product.pack_name_taken', {
        field: 'name',
        detail: `This product already has a pack called '${namesake.name}'.`,
      })
    : name;
}

export function defaultPackOf(product: Product): ProductPack | undefined {
  return defaultPack(activePacks(product));
}

export function packOf({ packs }: Product, packId: string | undefined): ProductPack {
  return packs.find(({ id }) => id === packId) ?? refuse('product_pack.not_found');
}

/** How many base units a pack of a product holds; 1 when the product has no such pack. */
export function unitsIn({ packs }: Pick<Product, 'packs'>, packId: string): number {
  return packs.find(({ id }) => id === packId)?.unitsPerPack ?? 1;
}

/** Gives a product another pack. Answers the fields of the product that change. */
export function addPack({ packs }: Product, given: NewPack): Partial<Product> {
  return { packs: [...packs, newPack(given, packs)] };
}

export function renamePack(product: Product, packId: string | undefined, typed: string): Partial<Product> {
  const pack = packOf(product, packId);
  const others = product.packs.filter((other) => other !== pack);
  return { packs: withChange(product.packs, pack, { name: checkPackName(typed, others) }) };
}

export function makePackDefault(product: Product, packId: string | undefined): Partial<Product> {
  const pack = packOf(product, packId);
  if (!pack.isActive) refuse('product.pack_inactive', { detail: "A retired pack can't be the default." });
  return { packs: product.packs.map((one) => ({ ...one, isDefault: one === pack })) };
}

/** Retires a pack, and its barcodes with it. */
export function retirePack(product: Product, packId: string | undefined): Partial<Product> {
  const pack = packOf(product, packId);
  if (!mayRetirePack(pack)) refuse('product.default_pack_required');
  return {
    packs: withChange(product.packs, pack, { isActive: false }),
    barcodes: product.barcodes.map((code) => (code.packId === pack.id ? { ...code, isActive: false } : code)),
  };
}

function withChange(
  packs: ProductPack[],
  changed: ProductPack,
  changes: Partial<ProductPack>,
): ProductPack[] {
  return packs.map((pack) => (pack === changed ? { ...pack, ...changes } : pack));
}
