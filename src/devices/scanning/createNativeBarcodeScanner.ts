/*
 * Chooses how a device scans: the live camera comes first, then a photo that the server decodes,
 * and last a scanner that is unavailable and yields null.
 */
import type { ApiClient } from '@/api/createApiClient';
import { barcodePhoto } from '@/platform/barcodeCamera';
import { photoCapture } from '@/platform/photoCapture';

import type { BarcodeScanner } from './barcodeScanner';
import { createLiveScanner } from './createLiveScanner';
import { nativeLiveCamera } from './liveCamera';
import { photoScan } from './photoScan';

const blindScanner: BarcodeScanner = { isAvailable: async () => false, scan: async () => null };

/** The best scanner that the device has: live, by photo, or none. */
export function createNativeBarcodeScanner(api: ApiClient): BarcodeScanner {
  const camera = nativeLiveCamera();
  const photos = photoCapture();
  if (camera) {
    // A photo that isn't picked becomes null, which `photoScan` passes on. Without photo capture
    // `photo` stays unset, and the camera doesn't offer that way out.
    const pickPhoto = async () => (await photos?.pick(null))?.image ?? null;
    return createLiveScanner({ api, camera, photo: photos && (() => photoScan(api, pickPhoto)) });
  }
  const takePhoto = barcodePhoto();
  if (!takePhoto) return blindScanner;
  return { isAvailable: async () => true, scan: () => photoScan(api, takePhoto) };
}
