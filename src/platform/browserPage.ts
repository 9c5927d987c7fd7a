/** How the app looks and speaks at the moment. */
export interface PageLook {
  language: string;
  dark: boolean;
  colors: object;
}

/** Carries the app's look to the browser page around it; on a device there is nothing around it. */
export function dressPage(_look: PageLook): void {}

/** An app isn't closed by a slip of the finger, and Android asks nobody. */
export function askBeforeClosing(): () => void {
  return () => {};
}

/** An app has all its files with it. */
export async function loadPageAgain(): Promise<void> {}
