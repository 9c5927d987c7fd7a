/** The app's name; Android finds the root component by it. */
export const APP_NAME = 'Tarvelo';

/** The title of the browser's tab, or of the app in Android's list of tasks. */
export function windowTitle(screenTitle: string | undefined): string {
  return screenTitle ? `${screenTitle} · ${APP_NAME}` : APP_NAME;
}
