import { openShareSheet } from '@/platform/shareSheet';

/** Opens the system's list of apps to send a text to; does nothing where there is none. */
export function shareWithApps(text: string, title?: string): void {
  void openShareSheet(text, title).catch(() => undefined);
}
