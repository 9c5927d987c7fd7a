import type { ApiClient } from '@/api/createApiClient';
import type { CapturedImage } from '@/platform/photoCapture';

interface NamedProduct {
  productId: string;
  name: string;
}

/** What the server reads off a label, and which product it takes it for. */
export interface LabelReading {
  status: string;
  match?: (NamedProduct & { confidence: string }) | null;
  choices?: NamedProduct[] | null;
  readName?: string | null;
}

const TIMEOUT_MS = 15_000;

export function readPackLabel(api: ApiClient, { base64, mediaType }: CapturedImage): Promise<LabelReading> {
  const photo = { image: base64, mediaType };
  return api.post('/api/v1/catalog/labels/read', photo, { asks: true, timeoutMs: TIMEOUT_MS });
}

/** The one product that the label names for certain; otherwise the user is offered the `choices`. */
export function certainMatch({ status, match }: LabelReading): NamedProduct | null {
  return status === 'Matched' && match?.confidence === 'High' ? match : null;
}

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
