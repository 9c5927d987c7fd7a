import { StackActions, type NavigationAction } from '@react-navigation/native';

import type { RouteName, Routes } from './routes';

interface OpenForm {
  route: { key: string };
  navigation: {
    getState: () => { key: string; routes: { key: string }[] };
    dispatch: (action: NavigationAction) => void;
  };
}

/**
 * Closes a form that has been saved, or puts another screen in its place. It is the form that goes, also when
 * something else has been opened above it meanwhile; and when it is gone already, nothing happens.
 */
export function leaveForm<Name extends RouteName>(
  { navigation, route }: OpenForm,
  next?: Name,
  params?: Routes[Name],
): void {
  const stack = navigation.getState();
  if (!stack.routes.some(({ key }) => key === route.key)) return;
  const action = next ? StackActions.replace(next, params) : StackActions.pop();
  navigation.dispatch({ ...action, source: route.key, target: stack.key });
}
