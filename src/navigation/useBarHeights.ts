import { BottomTabBarHeightContext } from '@react-navigation/bottom-tabs';
import { HeaderHeightContext } from '@react-navigation/elements';
import { use } from 'react';

/** Height of the navigator's header above this screen; 0 when it has none. */
export function useHeaderHeight(): number {
  return use(HeaderHeightContext) ?? 0;
}

/** Height of the section tab bar, its safe-area inset included; 0 where it doesn't show. */
export function useTabBarHeight(): number {
  return use(BottomTabBarHeightContext) ?? 0;
}
