import { useEffect } from 'react';

import { useAuth } from '@/session/useAuth';

import { nativeLiveCamera } from './liveCamera';
import { syncScanIndex } from './syncScanIndex';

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
