import { activePacks, type Product, type ProductPack } from './product';

/** The pack in use that carries a barcode: a box, not one of the strips in it. */
export function packWithBarcode(
  { packs, barcodes }: Pick<Product, 'packs' | 'barcodes'>,
  code: string,
): ProductPack | undefined {
  const barcode = barcodes.find((known) => known.isActive && known.code === code);
  return barcode && activePacks({ packs }).find(({ name }) => name === barcode.packName);
}
