import { NativeModules } from 'react-native';

/** The products' barcodes as the device keeps them, for scanning without a connection. */
export interface ScanIndexInfo {
  version: string | null;
}

interface BarcodeCamera {
  openLive?: unknown;
  scanIndexInfo: () => Promise<ScanIndexInfo | null>;
  saveScanIndex: (text: string) => Promise<ScanIndexInfo>;
}

/** The device's barcode camera; undefined where there is none. */
export const barcodeCamera: BarcodeCamera | undefined = NativeModules.ZorvBarcode;
