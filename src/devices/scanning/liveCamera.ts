import { barcodeCamera, type ScanIndexInfo } from '@/platform/barcodeCamera';

/** The camera that scans while it is open, and the scan index that it matches against. */
export interface LiveCamera {
  indexInfo?: () => Promise<ScanIndexInfo | null>;
  saveIndex: (text: string) => Promise<ScanIndexInfo>;
}

/** The device's own camera, or null when it can't scan live. */
export function nativeLiveCamera(): LiveCamera | null {
  const camera = barcodeCamera;
  if (!camera?.openLive) return null;
  return {
    indexInfo: () => camera.scanIndexInfo(),
    saveIndex: (text) => camera.saveScanIndex(text),
  };
}
