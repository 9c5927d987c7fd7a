import {
  nativeModule,
  onModuleEvent,
  type BarcodePhoto,
  type LiveBarcodeCamera,
  type LiveScanEvent,
} from './nativeModules';

/** The device's screen for live scanning; undefined where it has none. */
export function liveBarcodeCamera(): LiveBarcodeCamera | undefined {
  const camera = nativeModule('ZorvBarcode');
  return camera?.openLive && camera;
}

/** Takes photos of barcodes; undefined where the device can't. */
export function barcodePhoto(): BarcodePhoto | undefined {
  return nativeModule('ZorvBarcode')?.capture;
}

export function onLiveScanEvent(onEvent: (event: LiveScanEvent) => void): () => void {
  return onModuleEvent('ZorvBarcode', 'ZorvLiveScan', onEvent);
}
