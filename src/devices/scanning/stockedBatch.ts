import type { ApiClient } from '@/api/createApiClient';

interface StockedBatch {
  id: string;
  batchNumber: string;
  status: string;
}

/** The id of the product's batch whose number was read from a pack; null when none fits or none can be loaded. */
export async function stockedBatch(
  api: ApiClient,
  productId: string,
  readNumber: string,
): Promise<string | null> {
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
