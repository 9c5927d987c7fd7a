/** Also that by which the platform finds the root component. */
export const APP_NAME = 'Tarvelo';

/** What the browser's tab or the task list shows. */
export function windowTitle(screenTitle: string | undefined): string {
  return screenTitle ? `${screenTitle} · ${APP_NAME}` : APP_NAME;
}
