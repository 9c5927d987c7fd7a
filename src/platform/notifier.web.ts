import type { Notifier } from './nativeModules';

/** Undefined: a browser can't wake the app, so there is nothing to notify of. */
export function nativeNotifier(): Notifier | undefined {
  return undefined;
}

export async function askToNotify(): Promise<void> {}
