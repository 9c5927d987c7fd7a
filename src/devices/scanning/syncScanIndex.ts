import { useEffect } from 'react';

import type { ApiClient } from '@/api/createApiClient';
import type { ScanIndexInfo } from '@/platform/nativeModules';
import { useAuth } from '@/session/useAuth';

import { nativeLiveCamera, type LiveCamera } from './nativeLiveCamera';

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

/** Keeps the camera's own list of products up to date while somebody who may see them is signed in; draws nothing. */
export function ScanIndexSync() {
  const { api, branch, can } = useAuth();
  const branchId = branch?.branchId;
  const scansProducts = can('catalog.view');

  useEffect(() => {
    if (branchId && scansProducts) syncScanIndex(api, nativeLiveCamera()).catch(() => undefined);
  }, [api, branchId, scansProducts]);

  return null;
}
