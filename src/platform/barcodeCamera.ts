import {
  nativeModule,
  onModuleEvent,
  type BarcodePhoto,
  type LiveBarcodeCamera,
  type LiveScanEvent,
} from './nativeModules';

/** Undefined where the device can't scan live. */
export function liveBarcodeCamera(): LiveBarcodeCamera | undefined {
  const camera = nativeModule('ZorvBarcode');
  return camera?.openLive && camera;
}

/** Undefined where the device can't take photos of barcodes. */
export function barcodePhoto(): BarcodePhoto | undefined {
  return nativeModule('ZorvBarcode')?.capture;
}

export function onLiveScanEvent(onEvent: (event: LiveScanEvent) => void): () => void {
  return onModuleEvent('ZorvBarcode', 'ZorvLiveScan', onEvent);
}
