import { createContext, use } from 'react';

import { getLanguage } from '@/i18n/translate';
import { DeviceError } from '@/platform/DeviceError';
import { filesModule, type FileOptions, type PickedFile } from '@/platform/files';

export type { PickedFile };

/** Lets the user pick a file that holds a table; null when none was picked. Failures have a `code`. */
export interface FilePicker {
  pickText: (options: FileOptions) => Promise<PickedFile | null>;
}

/** The device's own picker. */
function createNativeFilePicker(): FilePicker {
  return {
    async pickText(options) {
      const files = filesModule();
      if (!files) throw new DeviceError('unavailable', 'Opening files is not available.');
      return files.pickText({ ...options, language: getLanguage() });
    },
  };
}

/** A picker in place of the device's own. */
export const FilePickerContext = createContext<FilePicker | null>(null);

const nativePicker = createNativeFilePicker();

export function useFilePicker(): FilePicker {
  return use(FilePickerContext) ?? nativePicker;
}
