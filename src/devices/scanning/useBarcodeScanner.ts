import { createContext, use } from 'react';

import { useAuth } from '@/session/useAuth';

import type { BarcodeScanner } from './barcodeScanner';
import { createLiveScanner } from './createLiveScanner';
import { createNativeBarcodeScanner } from './createNativeBarcodeScanner';
import type { LiveCamera } from './liveCamera';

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
