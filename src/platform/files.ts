import { nativeModule } from './nativeModules';

/** A text file, or a workbook with its bytes in Base64. */
export type PickedFile = { name: string; text: string } | { name: string; base64: string };

interface FileOptions {
  mimeTypes: readonly string[];
  /** Workbooks may be picked too. */
  allowSheets: boolean;
  language: string;
}

export interface FilesModule {
  /** Resolves null when the user picks none; fails with "too_large", "not_text" or another code. */
  pickText: (options: FileOptions) => Promise<PickedFile | null>;
}

/** Opens files of the device; undefined where it can't. */
export function filesModule(): FilesModule | undefined {
  return nativeModule('ZorvFiles');
}
