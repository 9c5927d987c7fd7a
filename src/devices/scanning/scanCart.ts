import { ApiError } from '@/api/ApiError';
import type { ApiClient } from '@/api/createApiClient';
import { packWithBarcode } from '@/features/catalog/products/barcode';
import { activePacks } from '@/features/catalog/products/pack';
import { fetchProduct, type Product } from '@/features/catalog/products/product';
import type { ScanRow } from '@/platform/nativeModules';

/** Something scanned that can be sold. */
export interface ScanCartItem {
  product: Product;
  quantity: number;
  /** The pack whose barcode was read; without one it is the usual pack. */
  packId?: string;
  /** The stocked batch that the pack belongs to, when its number could be read. */
  batchId: string | null;
}

const MAX_QUANTITY = 999;

/** Looks up everything in the camera's cart at once; what can't be sold is skipped under its name. */
export async function resolveScanCart(
  api: ApiClient,
  rows: readonly ScanRow[],
  codesOf: ReadonlyMap<string, readonly string[]>,
) {
  const resolved = await Promise.all(
    rows.map((row) => resolveRow(api, row, codesOf.get(row.productId) ?? [])),
  );
  return {
    items: resolved.flatMap((row) => (typeof row === 'string' ? [] : row)),
    skipped: resolved.filter((row) => typeof row === 'string'),
  };
}

async function resolveRow(
  api: ApiClient,
  { productId, name, batch, ...row }: ScanRow,
  codes: readonly string[],
): Promise<ScanCartItem[] | string> {
  const quantity = Number(row.quantity);
  if (!Number.isInteger(quantity) || quantity < 1 || quantity > MAX_QUANTITY) return name;
  const product = await fetchProduct(api, productId).catch(nullWhenGone);
  if (!product) return name;
  if (!product.isActive || activePacks(product).length === 0) return product.name;
  const batchId = batch ? await stockedBatch(api, productId, batch) : null;
  return packsOf(product, codes, quantity).map((packs) => ({ product, batchId, ...packs }));
}

/** A box and a strip of one product are one row in the cart, but two lines of a bill. */
function packsOf(product: Product, codes: readonly string[], quantity: number) {
  const scanned = codes.map((code) => packWithBarcode(product, code)?.id);
  const kinds = [...new Set(scanned)];
  if (kinds.length === 1) return [{ packId: kinds[0], quantity }];
  // Once somebody has corrected the quantity, nobody knows any more of which pack.
  if (scanned.length !== quantity) return [{ quantity }];
  return kinds.map((packId) => ({ packId, quantity: scanned.filter((id) => id === packId).length }));
}

function nullWhenGone(error: unknown): null {
  if (error instanceof ApiError && error.status === 404) return null;
  throw error;
}

interface StockedBatch {
  id: string;
  batchNumber: string;
  status: string;
}

/** The id of the product's batch whose number was read from a pack; null when none fits or none can be loaded. */
async function stockedBatch(api: ApiClient, productId: string, readNumber: string): Promise<string | null> {
  const path = `/api/v1/catalog/products/${productId}/batches`;
  const batches = await api.get<StockedBatch[] | null>(path).catch(() => null);
  const read = plain(readNumber);
  const batch = batches?.find(
    ({ batchNumber, status }) => plain(batchNumber) === read && status !== 'Expired',
  );
  return batch?.id ?? null;
}

/** Packs and records write the same number with other hyphens, blanks and slashes. */
function plain(batchNumber: string): string {
  return batchNumber.replace(/[^A-Za-z0-9]/g, '').toUpperCase();
}
