import { createContext, use } from 'react';

import type { BarcodeScanner } from './barcodeScanner';

/** A scanner in place of the device's own. */
export const BarcodeScannerContext = createContext<BarcodeScanner | null>(null);

const blindScanner: BarcodeScanner = { isAvailable: async () => false, scan: async () => null };

/** The scanner of the running app. */
export function useBarcodeScanner(): BarcodeScanner {
  return use(BarcodeScannerContext) ?? blindScanner;
}
