/** The present look and language of the app. */
export interface PageLook {
  language: string;
  dark: boolean;
  colors: object;
}

/** Gives the browser page around the app its look; on a device there is none. */
export function dressPage(_look: PageLook): void {}

/** Does nothing on Android: an app isn't closed by a slip of the finger, and the system asks nobody. */
export function askBeforeClosing(): () => void {
  return () => {};
}

/** Does nothing on Android, where the app has all its files with it. */
export async function loadPageAgain(): Promise<void> {}
