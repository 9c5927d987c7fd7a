import { PermissionsAndroid, Platform } from 'react-native';

import { nativeModule, type Notifier } from './nativeModules';

/** From this level on the system asks the user before an app may notify. */
const ASKS_FROM_API_LEVEL = 33;

/** The device's notifier; undefined where there is none. */
export function nativeNotifier(): Notifier | undefined {
  return nativeModule('ZorvNotify');
}

/** Asks the user to allow notifications. Resolves once there is an answer, whichever it is. */
export async function askToNotify(): Promise<void> {
  if (Number(Platform.Version) < ASKS_FROM_API_LEVEL) return;
  await PermissionsAndroid.request('android.permission.POST_NOTIFICATIONS').catch(() => undefined);
}
