import { readSecret, removeSecret, writeSecret } from '@/platform/secureStore';

/** The Bluetooth receipt printer of this device, whoever works on it. */
export interface DevicePrinter {
  address: string;
  name: string;
  /** Cut the paper after each print; yes unless it is false. */
  cut?: boolean;
  /** Open the cash drawer that is plugged into the printer. */
  drawer?: boolean;
}

export const PRINTER_SERVICE = 'com.tarvelo.mobile.bluetooth-printer';

/** Null when none is chosen; one that can't be read counts as none. */
export async function getDevicePrinter(): Promise<DevicePrinter | null> {
  try {
    return JSON.parse((await readSecret(PRINTER_SERVICE)) ?? 'null');
  } catch {
    return null;
  }
}

/** Null removes the chosen printer. */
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
