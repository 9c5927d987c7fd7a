import { getLanguage } from '@/i18n/translate';
import { DeviceError } from '@/platform/DeviceError';
import { filesModule, type FileOptions, type PickedFile } from '@/platform/files';

export type { PickedFile };

/** Lets the user pick a file that holds a table; null when none was picked. Failures have a `code`. */
export interface FilePicker {
  pickText: (options?: Partial<FileOptions>) => Promise<PickedFile | null>;
}

export const CSV_TYPES = [
  'text/csv',
  'text/comma-separated-values',
  'application/csv',
  'text/plain',
  'application/vnd.ms-excel',
] as const;

export const SHEET_TYPES = [
  ...CSV_TYPES,
  'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
] as const;

/** The device's own picker. */
export function createNativeFilePicker(): FilePicker {
  return {
    async pickText({ mimeTypes = CSV_TYPES, allowSheets = false } = {}) {
      const files = filesModule();
      if (!files) throw new DeviceError('unavailable', 'Opening files is not available.');
      return files.pickText({ mimeTypes, allowSheets, language: getLanguage() });
    },
  };
}
