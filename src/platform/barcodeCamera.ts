import { nativeModule, onModuleEvent } from './nativeModules';
import type { CapturedImage } from './photoCapture';

const MODULE = 'ZorvBarcode';

/** The catalogue's barcodes and names as the device keeps them, for matching without the server. */
export interface ScanIndexInfo {
  version: string | null;
}

export interface LiveOptions {
  /** Collect packs in the camera's own cart until the user is done. */
  session: boolean;
  /** Offer to choose a photo instead. */
  photo: boolean;
  dev: boolean;
  /** Read the text on labels too. */
  labels: boolean;
}

/** A row of the camera's own cart. */
export interface ScanRow {
  productId: string;
  name: string;
  quantity: number | string;
  /** The batch number as read from the pack, or empty. */
  batch: string;
}

/** What the camera reports while it is open. `frameAt` tells in which frame it saw it. */
export type LiveScanEvent =
  | { type: 'capabilities'; autofocus: boolean }
  | { type: 'barcode'; value: string; format: string; frameAt: number }
  /** The device itself knew the product. */
  | { type: 'match'; productId: string }
  /** Several products could be meant. */
  | { type: 'candidates'; items: readonly unknown[] }
  /** A label that the device can't read by itself. */
  | { type: 'ocr'; image: CapturedImage; frameAt: number }
  /** The user chose one of the offered products. */
  | { type: 'choice'; productId: string; name: string }
  | { type: 'done'; rows: readonly ScanRow[] };

/** The camera screen that reads barcodes and labels as they come into view. */
export interface LiveBarcodeCamera {
  /** Shows the screen; resolves when it is closed again. */
  openLive: (options: LiveOptions & { language: string }) => Promise<{ reason: string }>;
  /** A line for the user, or the frame whose code was taken. */
  liveStatus: (status: { text: string } | { frameAt: number }) => void;
  /** Products for the user to choose from. */
  liveChoices: (products: readonly unknown[]) => void;
  /** The reported label is dealt with; `off` when none will be read any more. */
  liveOcrDone: (off: boolean) => void;
  /** Puts one more into the cart. */
  liveAdd: (product: { productId: string; name: string | null; frameAt: number }) => void;
  /** The cart could not be taken over; the user may try again. */
  liveDoneFailed: () => void;
  liveFinish: () => void;
  scanIndexInfo?: () => Promise<ScanIndexInfo | null>;
  saveScanIndex?: (text: string) => Promise<ScanIndexInfo>;
}

/** Takes one photo of a barcode; null when the user gives up. */
export type BarcodePhoto = () => Promise<CapturedImage | null>;

/** Undefined where the device can't scan live. */
export function liveBarcodeCamera(): LiveBarcodeCamera | undefined {
  const camera = nativeModule<LiveBarcodeCamera>(MODULE);
  return camera?.openLive && camera;
}

/** Undefined where the device can't take photos of barcodes. */
export function barcodePhoto(): BarcodePhoto | undefined {
  return nativeModule<{ capture?: BarcodePhoto }>(MODULE)?.capture;
}

export function onLiveScanEvent(onEvent: (event: LiveScanEvent) => void): () => void {
  return onModuleEvent(MODULE, 'ZorvLiveScan', onEvent);
}
