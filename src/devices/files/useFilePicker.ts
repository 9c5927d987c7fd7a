import { createContext, use } from 'react';

import { createNativeFilePicker, type FilePicker } from './filePicker';

/** A picker in place of the device's own. */
export const FilePickerContext = createContext<FilePicker | null>(null);

const nativePicker = createNativeFilePicker();

export function useFilePicker(): FilePicker {
  return use(FilePickerContext) ?? nativePicker;
}
