import { CommonActions, createNavigationContainerRef, NavigationContext } from '@react-navigation/native';
import { use } from 'react';

import type { RouteName, Routes } from './routes';

/** Opens screens from outside a screen: toasts, the bell, links. Ask `isReady()` first. */
export const navigationRef = createNavigationContainerRef();

interface OpenOptions {
  /** Go back to the screen where it is already open further down. */
  pop?: boolean;
}

/** Opens a screen from outside any screen (a toast, the bell, a link); one that isn't there now stays closed. */
export function openScreen<Name extends RouteName>(
  name: Name,
  params?: Routes[Name],
  { pop = false }: OpenOptions = {},
): void {
  if (hasScreen(name)) navigationRef.dispatch(CommonActions.navigate(name, params, { pop }));
}

/** Whether the app has a screen of this name that can be opened now. */
export function hasScreen(name: string): boolean {
  return navigationRef.isReady() && navigationRef.getRootState()?.routeNames.includes(name) === true;
}

/**
 * Gives a function that tells whether the app has a screen of this name. It answers from the first drawing
 * on, when `hasScreen` can't yet.
 */
export function useHasScreen(): (name: RouteName) => boolean {
  let navigation = use(NavigationContext);
  const names: string[] = [];
  while (navigation) {
    names.push(...(navigation.getState()?.routeNames ?? []));
    navigation = navigation.getParent();
  }
  return (name) => names.includes(name);
}
