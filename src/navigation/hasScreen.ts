import { navigationRef } from './navigationRef';

/** Whether the app has a screen of this name that can be opened now. */
export function hasScreen(name: string): boolean {
  return navigationRef.isReady() && navigationRef.getRootState()?.routeNames.includes(name) === true;
}
