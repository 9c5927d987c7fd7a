import type { ApiClient } from '@/api/createApiClient';
import type { ScanIndexInfo } from '@/platform/barcodeCamera';

import type { LiveCamera } from './liveCamera';

const DOWNLOAD_TIMEOUT_MS = 60_000;

/** Brings the device's scan index up to date; when that fails, the stored one goes on serving. */
export async function syncScanIndex(
  api: ApiClient,
  camera: Pick<LiveCamera, 'indexInfo' | 'saveIndex'> | null,
): Promise<ScanIndexInfo | null> {
  if (!camera?.indexInfo || !camera.saveIndex) return null;
  const stored = await camera.indexInfo();
  try {
    const etag = stored?.version ?? undefined;
    const options = { raw: true, etag, timeoutMs: DOWNLOAD_TIMEOUT_MS };
    const text = await api.get<string | null>('/api/v1/catalog/scan-index', options);
    return text === null ? stored : await camera.saveIndex(text);
  } catch (error) {
    if (stored) return stored;
    throw error;
  }
}
