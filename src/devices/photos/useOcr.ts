import { createContext, use } from 'react';

import { getLanguage } from '@/i18n/translate';
import { DeviceError } from '@/platform/DeviceError';
import type { Capture, PhotoCapture } from '@/platform/nativeModules';
import { photoCapture } from '@/platform/photoCapture';

import { requireCamera } from '../scanning/cameraPermission';

/** How photos for the server to read can be had on this device. */
interface OcrValue {
  /** Null only outside the app's providers. */
  ocr: OcrDevice | null;
  /** There is at least one way. */
  available: boolean;
  /** There is a document scanner. */
  scanner: boolean;
  /** There is a photo picker. */
  picker: boolean;
  /** The server does the reading, not the device. */
  onServer: boolean;
}

export const NO_PHOTOS: OcrValue = {
  ocr: null,
  available: false,
  scanner: false,
  picker: false,
  onServer: false,
};

export const OcrContext = createContext(NO_PHOTOS);

export function useOcr(): OcrValue {
  return use(OcrContext);
}

export type { Capture, CapturedImage } from '@/platform/nativeModules';

/** Takes photos for the server to read. A failure has a code; null when the user gives up. */
export interface OcrDevice extends Pick<PhotoCapture, 'isAvailable'> {
  /** With the document scanner, once the user allows the camera. */
  scan: () => Promise<Capture | null>;
  /** From the photos on the device. */
  pick: () => Promise<Capture | null>;
}

async function unavailable(): Promise<never> {
  throw new DeviceError('unavailable', 'Prescription reading is not available.');
}

const blindDevice: OcrDevice = {
  isAvailable: async () => ({ available: false, scanner: false, picker: false }),
  scan: unavailable,
  pick: unavailable,
};

/** The device's own scanner and picker, or one that says that there are none. */
export function createNativeOcr(): OcrDevice {
  const photos = photoCapture();
  if (!photos) return blindDevice;
  return {
    isAvailable: () => photos.isAvailable(),
    async scan() {
      await requireCamera();
      return photos.scan({ language: getLanguage() });
    },
    pick: () => photos.pick({ language: getLanguage() }),
  };
}
