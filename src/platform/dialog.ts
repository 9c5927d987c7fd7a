import type { HostInstance, ViewProps } from 'react-native';

import { NOBODY, takeScans } from './scanTaker';

/** Marks a view as the dialog that it is; on Android its title says enough. */
export function dialogRole(_title: string | undefined): ViewProps {
  return {};
}

/**
 * Keeps the keyboard in an open dialog and lets Escape close it; on Android the system sees to both. What a scanner
 * types there changes nothing behind it.
 */
export function holdKeyboard(_dialog: HostInstance, _onEscape: () => boolean): () => void {
  return takeScans(NOBODY);
}
