import type { Notifier } from './nativeModules';

/** A browser can't wake the app, so it has nothing to notify of. */
export function nativeNotifier(): Notifier | undefined {
  return undefined;
}

export async function askToNotify(): Promise<void> {}
