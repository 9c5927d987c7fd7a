import { PermissionsAndroid, Platform, type PermissionStatus } from 'react-native';

import { nativeModule, type PrintModule } from './nativeModules';

/** From this level on the system asks the user before an app may connect to nearby devices. */
const ASKS_FROM_API_LEVEL = 31;

/** Whether receipts can go to a printer that the device is paired with. */
export const REACHES_RECEIPT_PRINTERS: boolean = true;

/** Prints pages and receipts; undefined where the device can't. */
export function printModule(): PrintModule | undefined {
  return nativeModule('ZorvPrint');
}

/** Asks the user to allow the search for printers, where the system wants that. */
export async function askForPrinters(): Promise<PermissionStatus> {
  if (Number(Platform.Version) < ASKS_FROM_API_LEVEL) return 'granted';
  return PermissionsAndroid.request('android.permission.BLUETOOTH_CONNECT');
}
