import { createContext, use } from 'react';

import type { ApiClient } from '@/api/createApiClient';
import { t } from '@/i18n/translate';
import { barcodePhoto } from '@/platform/barcodeCamera';
import { photoCapture } from '@/platform/photoCapture';
import { useAuth } from '@/session/useAuth';

import { createLiveScanner } from './createLiveScanner';
import { nativeLiveCamera, type LiveCamera } from './nativeLiveCamera';
import { photoScan } from './photoScan';
import type { BarcodeScanner } from './scanResult';

/** A scanner in place of the device's own. */
export const BarcodeScannerContext = createContext<BarcodeScanner | null>(null);

/** A live camera in place of the device's own. */
export const LiveCameraContext = createContext<LiveCamera | null>(null);

/** The scanner of the running app. */
export function useBarcodeScanner(): BarcodeScanner {
  const { api } = useAuth();
  const scanner = use(BarcodeScannerContext);
  const camera = use(LiveCameraContext);
  if (scanner) return scanner;
  return camera ? createLiveScanner({ api, camera }) : createNativeBarcodeScanner(api);
}

/** The best scanner that the device has: live, by photo, or none. */
function createNativeBarcodeScanner(api: ApiClient): BarcodeScanner {
  const camera = nativeLiveCamera();
  const photos = photoCapture();
  if (camera) {
    const pickPhoto = async () => (await photos?.pick(null))?.image ?? null;
    return createLiveScanner({ api, camera, photo: photos && (() => photoScan(api, pickPhoto)) });
  }
  const takePhoto = barcodePhoto();
  return {
    async scan() {
      if (!takePhoto) throw new Error(t('scanner.playServices'));
      return photoScan(api, takePhoto);
    },
  };
}
