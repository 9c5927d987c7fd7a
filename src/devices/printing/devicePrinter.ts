import { t, type TextKey } from '@/i18n/translate';
import { DeviceError } from '@/platform/DeviceError';
import type { PairedPrinter, PrintModule } from '@/platform/nativeModules';
import { askForPrinters, printModule, REACHES_RECEIPT_PRINTERS } from '@/platform/printing';
import { readSecret, removeSecret, writeSecret } from '@/platform/secureStore';

/** The Bluetooth receipt printer of this device, whoever works on it. */
export interface DevicePrinter {
  address: string;
  name: string;
  /** Cut the paper after each print. */
  cut?: boolean;
  /** Open the cash drawer that is plugged into the printer. */
  drawer?: boolean;
}

/** Whether the printer cuts off each receipt. It does unless somebody has switched that off. */
export function cutsPaper({ cut }: Pick<DevicePrinter, 'cut'>): boolean {
  return cut !== false;
}

const PRINTER_SERVICE = 'com.tarvelo.mobile.bluetooth-printer';

/** The receipt printer of this device; null when none is chosen or when it can't be read. */
export async function getDevicePrinter(): Promise<DevicePrinter | null> {
  try {
    return JSON.parse((await readSecret(PRINTER_SERVICE)) ?? 'null');
  } catch {
    return null;
  }
}

/** Chooses the receipt printer of this device; null removes it. */
export async function setDevicePrinter(printer: DevicePrinter | null): Promise<void> {
  if (printer) await writeSecret(PRINTER_SERVICE, JSON.stringify(printer));
  else await removeSecret(PRINTER_SERVICE);
}

let lastChange: Promise<unknown> = Promise.resolve();

/**
 * Changes what is stored, one change after the other: two switches pressed quickly both count, and a late one
 * doesn't bring back a printer that was removed. Gives what is stored then.
 */
export function changeDevicePrinter(
  change: (stored: DevicePrinter | null) => DevicePrinter | null,
): Promise<DevicePrinter | null> {
  const changed = lastChange.then(async () => {
    const stored = await getDevicePrinter();
    const next = change(stored);
    if (next !== stored) await setDevicePrinter(next);
    return next;
  });
  lastChange = changed.catch(() => undefined);
  return changed;
}

export function hasBluetoothPrinting(): boolean {
  return REACHES_RECEIPT_PRINTERS && printModule() !== undefined;
}

/** The Bluetooth devices that this one is paired with. */
export function pairedPrinters(): Promise<PairedPrinter[]> {
  return connected((printing) => printing.pairedPrinters());
}

export function printToPrinter(printer: DevicePrinter, text: string): Promise<void> {
  const options = { cut: cutsPaper(printer), drawer: Boolean(printer.drawer) };
  return connected((printing) => printing.printText(printer.address, text, options));
}

/** Opens the system's print screen. The document can't be shared in its place: nobody can read its source. */
export async function printA4(html: string, title: string): Promise<void> {
  const printing = printModule();
  if (!printing) refuse();
  else await printing.printHtml(html, title).catch(refuse);
}

async function connected<T>(call: (printing: PrintModule) => Promise<T>): Promise<T> {
  const answer = await askForPrinters();
  // Refused twice, the system doesn't ask any more.
  if (answer !== 'granted') refuse({ code: answer === 'never_ask_again' ? 'blocked' : 'no_permission' });
  const printing = printModule();
  return printing ? call(printing).catch(refuse) : refuse();
}

/** Fails in the user's words where there are some for the code, else in the device's. */
function refuse({ code = 'unavailable', message }: { code?: string; message?: string } = {}): never {
  const defaultValue = message || t('printing.errors.unavailable');
  throw new DeviceError(code, t(`printing.errors.${code}` as TextKey, { defaultValue }));
}
