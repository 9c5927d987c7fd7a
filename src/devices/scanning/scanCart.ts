import { ApiError } from '@/api/ApiError';
import type { ApiClient } from '@/api/createApiClient';
import { activePacks, fetchProduct, type Product } from '@/features/catalog/products/product';
import type { ScanRow } from '@/platform/barcodeCamera';

/** Something scanned that can be sold. */
export interface ScanCartItem {
  product: Product;
  quantity: number;
  /** The stocked batch that the pack belongs to, when its number could be read. */
  batchId: string | null;
}

const MAX_QUANTITY = 999;

/** Looks up everything in the camera's cart at once; what can't be sold is skipped under its name. */
export async function resolveScanCart(api: ApiClient, rows: readonly ScanRow[]) {
  const resolved = await Promise.all(rows.map((row) => resolveRow(api, row)));
  return {
    items: resolved.filter((row) => typeof row !== 'string'),
    skipped: resolved.filter((row) => typeof row === 'string'),
  };
}

async function resolveRow(
  api: ApiClient,
  { productId, name, batch, ...row }: ScanRow,
): Promise<ScanCartItem | string> {
  const quantity = Number(row.quantity);
  if (!Number.isInteger(quantity) || quantity < 1 || quantity > MAX_QUANTITY) return name;
  const product = await fetchProduct(api, productId).catch(nullWhenGone);
  if (!product) return name;
  if (!product.isActive || activePacks(product).length === 0) return product.name;
  return { product, quantity, batchId: batch ? await stockedBatch(api, productId, batch) : null };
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
