import { use } from 'react';
import { SafeAreaInsetsContext, type EdgeInsets } from 'react-native-safe-area-context';

export const NO_INSETS: Readonly<EdgeInsets> = Object.freeze({ top: 0, right: 0, bottom: 0, left: 0 });

/** What the device's own bars and notches take from the window's edges. */
export function useSafeInsets(): Readonly<EdgeInsets> {
  return use(SafeAreaInsetsContext) ?? NO_INSETS;
}
