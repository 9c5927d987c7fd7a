import { nativeModule } from './nativeModules';

export interface CapturedImage {
  base64: string;
  /** Such as "image/jpeg". */
  mediaType?: string;
}

export interface Capture {
  image?: CapturedImage;
}

/** Takes photos that the server is to read. A capture that the user gives up resolves null. */
export interface PhotoCapture {
  isAvailable: () => Promise<{
    available?: boolean;
    scanner?: boolean;
    picker?: boolean;
    onServer?: boolean;
  }>;
  /** Opens the document scanner. */
  scan: (options: { language: string }) => Promise<Capture | null>;
  /** Opens the photo picker. */
  pick: (options: { language: string } | null) => Promise<Capture | null>;
}

/** The device's own; undefined where it has neither a scanner nor a picker. */
export function photoCapture(): PhotoCapture | undefined {
  return nativeModule('ZorvOcr');
}
