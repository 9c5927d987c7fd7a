/*
 * Hands pages to `printPage` and answers for receipt printers without asking anybody: the list of
 * paired ones is empty, permission is granted at once, and printing text rejects with a
 * `DeviceError`.
 */
import type { PermissionStatus } from 'react-native';

import { printPage } from './browser/printPage';
import { DeviceError } from './DeviceError';
import type { PrintModule } from './nativeModules';

/** A browser prints pages, but reaches no receipt printer by itself. */
const browserPrinting: PrintModule = {
  printHtml: (html, title) => printPage(html, title),
  pairedPrinters: async () => [],
  async printText() {
    throw new DeviceError('unavailable', 'A browser reaches no receipt printer');
  },
};

export const REACHES_RECEIPT_PRINTERS: boolean = false;

export function printModule(): PrintModule {
  return browserPrinting;
}

export async function askForPrinters(): Promise<PermissionStatus> {
  return 'granted';
}
