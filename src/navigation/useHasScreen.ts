import { NavigationContext } from '@react-navigation/native';
import { use } from 'react';

import type { RouteName } from './routes';

/** As `hasScreen`, but for what is drawn first, before the app's navigator answers from outside. */
export function useHasScreen(): (name: RouteName) => boolean {
  let navigation = use(NavigationContext);
  const names: string[] = [];
  while (navigation) {
    names.push(...(navigation.getState()?.routeNames ?? []));
    navigation = navigation.getParent();
  }
  return (name) => names.includes(name);
}
