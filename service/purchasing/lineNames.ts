import type { State } from '../records/state';

/** What a line of an order or receipt is called, and how much is in its pack. */
export function lineNames({ products }: State, line: { productId: string; packId: string }) {
  const product = products.get(line.productId);
  const pack = product?.packs.find(({ id }) => id === line.packId);
  return {
    productName: product?.name ?? '',
    packName: pack?.name ?? '',
    unitsPerPack: pack?.unitsPerPack ?? 1,
  };
}
