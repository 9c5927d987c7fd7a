import { t, type TextKey } from '@/i18n/translate';
import { DeviceError } from '@/platform/DeviceError';
import {
  mayConnectToPrinters,
  printModule,
  REACHES_RECEIPT_PRINTERS,
  type PairedPrinter,
  type PrintModule,
} from '@/platform/printing';

import type { DevicePrinter } from './devicePrinter';

export function hasBluetoothPrinting(): boolean {
  return REACHES_RECEIPT_PRINTERS && printModule() !== undefined;
}

/** The Bluetooth devices that this one is paired with. */
export function pairedPrinters(): Promise<PairedPrinter[]> {
  return connected((printing) => printing.pairedPrinters());
}

export function printToPrinter({ address, cut, drawer }: DevicePrinter, text: string): Promise<void> {
  const options = { cut: cut !== false, drawer: Boolean(drawer) };
  return connected((printing) => printing.printText(address, text, options));
}

/** Opens the system's print screen. The document can't be shared in its place: nobody can read its source. */
export async function printA4(html: string, title: string): Promise<void> {
  const printing = printModule();
  if (!printing) refuse();
  else await printing.printHtml(html, title).catch(refuse);
}

async function connected<T>(call: (printing: PrintModule) => Promise<T>): Promise<T> {
  if (!(await mayConnectToPrinters())) refuse({ code: 'no_permission' });
  const printing = printModule();
  return printing ? call(printing).catch(refuse) : refuse();
}

/** Fails in the user's words where there are some for the code, else in the device's. */
function refuse({ code = 'unavailable', message }: { code?: string; message?: string } = {}): never {
  const defaultValue = message || t('printing.errors.unavailable');
  throw new DeviceError(code, t(`printing.errors.${code}` as TextKey, { defaultValue }));
}
