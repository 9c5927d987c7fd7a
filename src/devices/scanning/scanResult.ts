import type { ScanCartItem } from './scanCart';

/** A code as it was read, with the name of its symbology. */
export interface DecodedBarcode {
  value: string;
  format: string;
}

export type ScanResult =
  /** The camera knew the product. */
  | { productId: string }
  /** Nobody has looked the code up yet. A photo may hold several: then they are the choices. */
  | (DecodedBarcode & { choices?: readonly DecodedBarcode[] })
  /** The name on a box that isn't in the catalog. */
  | { readName: string };

export interface ScanSession {
  /** Takes what is in the camera's cart, and the names of what can't be sold; the camera waits for it. */
  onCommit: (items: ScanCartItem[], skipped: string[]) => void | Promise<void>;
}

/** Finds products with the camera. Its failures carry a message for the user. */
export interface BarcodeScanner {
  /** Scans one product or code; null when the user takes none. */
  scan: () => Promise<ScanResult | null>;
  /** Scans into the camera's own cart, where it has one; tells how many units were added. */
  session?: (session: ScanSession) => Promise<{ added: number }>;
}
