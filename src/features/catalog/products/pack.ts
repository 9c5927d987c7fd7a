/** A size in which a product is sold: a strip, a box of strips, a bottle. */
export interface ProductPack {
  id: string;
  name: string;
  /** Base units in one pack; it never changes. */
  unitsPerPack: number;
  isDefault: boolean;
  isActive: boolean;
}

export const LONGEST_PACK_NAME = 100;
export const MOST_UNITS_PER_PACK = 100_000;

/** The packs that are still sold. */
export function activePacks({ packs }: { packs: ProductPack[] }): ProductPack[] {
  return packs.filter(({ isActive }) => isActive);
}

/** The pack to start with: the one marked so, else the first. */
export function defaultPack(packs: readonly ProductPack[]): ProductPack | undefined {
  return packs.find(({ isDefault }) => isDefault) ?? packs[0];
}

/** The default pack is sold until another one has taken its place. */
export function mayRetirePack({ isDefault }: ProductPack): boolean {
  return !isDefault;
}
