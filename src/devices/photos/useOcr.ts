import { createContext, use } from 'react';

import type { OcrDevice } from './ocrDevice';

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
