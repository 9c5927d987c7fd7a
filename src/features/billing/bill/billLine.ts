import { newId } from '@/api/newId';
import { activePacks, defaultPack, type Product } from '@/features/catalog/products/product';
import { decimalText } from '@/format/typed';

/** One line of a bill, as it was typed. It never changes: an edit puts a copy in its place. */
export interface BillLine {
  /** Names the line on this device; the server never sees it. */
  key: string;
  product: Product;
  /** Whether `quantity` counts packs or single base units. */
  mode: 'pack' | 'loose';
  /** Null when the product has no pack to sell. */
  packId: string | null;
  quantity: string;
  /** Percent; the empty text for none. */
  discount: string;
  /** The batch that was scanned; without one the server chooses. */
  batchId?: string | null;
  /** Who read the order, when it was not a person. */
  source?: 'Voice' | 'Prescription';
}

/** What a product starts with on a bill: one pack, the usual one unless another is named. */
export function newLine(product: Product, packId?: string): BillLine {
  return {
    key: newId(),
    product,
    mode: 'pack',
    packId: packId ?? defaultPack(activePacks(product))?.id ?? null,
    quantity: '1',
    discount: decimalText(product.defaultDiscountPercent || null),
  };
}
