import { CommonActions } from '@react-navigation/native';

import { hasScreen } from './hasScreen';
import { navigationRef } from './navigationRef';
import type { RouteName, Routes } from './routes';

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
