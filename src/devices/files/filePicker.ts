import { createContext, use } from 'react';

import { getLanguage } from '@/i18n/translate';
import { DeviceError } from '@/platform/DeviceError';
import { filesModule } from '@/platform/files';
import type { PickedFile } from '@/platform/nativeModules';

export type { PickedFile };

/** Lets the user pick a file that holds a table; null when none was picked. Failures have a `code`. */
export interface FilePicker {
  /** With `allowSheets`, workbooks may be picked too. */
  pickText: (options: { allowSheets: boolean }) => Promise<PickedFile | null>;
}

/** What the device offers where a list is brought in. */
const CSV_TYPES = [
  'text/csv',
  'text/comma-separated-values',
  'application/csv',
  'text/plain',
  'application/vnd.ms-excel',
];
const SHEET_TYPES = [...CSV_TYPES, 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet'];

/** The device's own picker. */
function createNativeFilePicker(): FilePicker {
  return {
    async pickText({ allowSheets }) {
      const files = filesModule();
      if (!files) throw new DeviceError('unavailable', 'Opening files is not available.');
      const mimeTypes = allowSheets ? SHEET_TYPES : CSV_TYPES;
      return files.pickText({ mimeTypes, allowSheets, language: getLanguage() });
    },
  };
}

/** A file picker in place of the device's own, for tests. */
export const FilePickerContext = createContext<FilePicker | null>(null);

const nativePicker = createNativeFilePicker();

export function useFilePicker(): FilePicker {
  return use(FilePickerContext) ?? nativePicker;
}
