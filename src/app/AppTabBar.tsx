import type { BottomTabBarProps } from '@react-navigation/bottom-tabs';

import { NavigationBar } from './NavigationBar';
import { NavigationRail } from './NavigationRail';

interface AppTabBarProps extends BottomTabBarProps {
  variant?: 'bar' | 'rail';
}

/** The section tabs: a bar at the foot of a phone, a rail at the side of a tablet. */
export function AppTabBar({ variant = 'bar', ...tabs }: AppTabBarProps) {
  return variant === 'rail' ? <NavigationRail {...tabs} /> : <NavigationBar {...tabs} />;
}
