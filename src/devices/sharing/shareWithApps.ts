import { openShareSheet } from '@/platform/shareSheet';

/** Offers a text to other apps; where that can't be, nothing happens. */
export function shareWithApps(text: string, title?: string): void {
  void openShareSheet(text, title).catch(() => undefined);
}
