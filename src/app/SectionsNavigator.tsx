/*
 * Builds the tab navigator from the sections that the user's rights allow and picks bar or rail by
 * the size of the window. The list is filtered at each render, so a changed right adds or removes
 * a tab while the app runs. A hook follows which section is in focus and compares it with the
 * allowed names, to explain why a section has disappeared. Each section stands in its own
 * boundary, so a fault in one leaves the tabs in use.
 */
import {
  createBottomTabNavigator,
  type BottomTabBarProps,
  type BottomTabNavigationProp,
} from '@react-navigation/bottom-tabs';
import type { ParamListBase } from '@react-navigation/native';
import { useEffectEvent, useLayoutEffect, useRef, type ComponentType } from 'react';
import { Icon } from 'react-native-paper';

import { NAV_ICONS } from '@/components/display/icons';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { AppHeader } from '@/components/layout/AppHeader';
import { useResponsive, useSafeInsets } from '@/components/layout/useResponsive';
import { useReducedMotion } from '@/components/motion/useMotion';
import { useT } from '@/i18n/useLanguage';
import { NotificationBell } from '@/notifications/NotificationBell';
import { sectionOutOfReach } from '@/platform/browserStyles';
import { useAuth } from '@/session/useAuth';
import { layout } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { NavigationBar } from './NavigationBar';
import { NavigationRail } from './NavigationRail';
import { ScreenBoundary } from './ScreenBoundary';
import { SECTIONS } from './sections';

const Tabs = createBottomTabNavigator();

/** The sections that the user may open, as a bar on a phone and a rail on a tablet. */
export function SectionsNavigator() {
  const t = useT();
  const { colors } = useAppTheme();
  const { can, branch } = useAuth();
  const { isTablet, isLow } = useResponsive();
  const insets = useSafeInsets();
  const reduced = useReducedMotion();
  // The same number goes to the bar that is drawn and to `tabBarStyle`, so that the navigator and
  // the bar agree on the height.
  const barHeight = (isLow ? layout.lowNavBarHeight : layout.navBarHeight) + insets.bottom;
  // A section that names no permission is open to everybody who is signed in.
  const sections = SECTIONS.filter(({ permission }) => !permission || can(permission));
  // Gets the names after the filter, since a section that is filtered out is just what the hook
  // looks for.
  const listeners = useLostSection(sections.map(({ name }) => name));

  return (
    <Tabs.Navigator
      screenListeners={listeners}
      screenLayout={({ children }) => <ScreenBoundary>{children}</ScreenBoundary>}
      tabBar={(tabs) => <AppTabBar variant={isTablet ? 'rail' : 'bar'} height={barHeight} {...tabs} />}
      screenOptions={({ navigation, route }) => ({
        animation: reduced ? 'none' : 'fade',
        sceneStyle: [
          { backgroundColor: colors.background },
          !isOpen({ navigation, route }) && sectionOutOfReach,
        ],
        tabBarPosition: isTablet ? 'left' : 'bottom',
        tabBarStyle: isTablet ? undefined : { height: barHeight },
      })}
    >
      {sections.map((section) => {
        const { name } = section;
        const title = t(`navigation.sections.${name}`);
        return (
          <Tabs.Screen
            key={name}
            name={name}
            getComponent={() => section.component as ComponentType}
            options={{
              title,
              tabBarAccessibilityLabel: title,
              tabBarIcon: ({ focused, color, size }) => (
                <Icon source={NAV_ICONS[name][focused ? 'active' : 'inactive']} color={color} size={size} />
              ),
              headerShown: name !== 'Home',
              header: () => <AppHeader title={title} subtitle={branch?.name} right={<NotificationBell />} />,
            }}
          />
        );
      })}
    </Tabs.Navigator>
  );
}

interface AppTabBarProps extends BottomTabBarProps {
  variant: 'bar' | 'rail';
  /** The height of the bar; the rail needs none. */
  height: number;
}

/**
 * Takes `height` out of the props, so that the rail, whose width comes from the layout, isn't
 * handed it.
 */
function AppTabBar({ variant, height, ...tabs }: AppTabBarProps) {
  return variant === 'rail' ? <NavigationRail {...tabs} /> : <NavigationBar height={height} {...tabs} />;
}

/** Says why the section that somebody works in is gone: the right to it was taken. Answers the navigator's listeners. */
function useLostSection(allowed: readonly string[]) {
  const t = useT();
  const { show } = useSnackbar();
  // A ref, since a change of focus needs no new render here. It is null until a section has had
  // the focus.
  const open = useRef<string | null>(null);
  // The list is a new array at each render, but its joined text stays equal while the names do. As
  // a dependency it runs the check just when the sections change.
  const names = allowed.join();
  const tell = useEffectEvent(() => {
    // With Billing open and the names going from 'Home,Billing,Stock,More' to 'Home,Stock,More',
    // Billing is no longer found and the message shows. On the first run nothing is open yet, so
    // nothing counts as lost.
    const isLost = open.current !== null && !allowed.includes(open.current);
    if (isLost) show(t('errors.auth.permission_denied'), { tone: 'error' });
  });
  // Right after it, the navigator opens the first section.
  useLayoutEffect(() => tell(), [names]);

  return ({ route }: { route: { name: string } }) => ({
    focus: () => {
      // Overwrites the name of a lost section as soon as the navigator moves on, so the check has
      // to read it before that.
      open.current = route.name;
    },
  });
}

/**
 * Asks for no more of the navigation than its state, which is all that the check below reads.
 */
interface Section {
  navigation: Pick<BottomTabNavigationProp<ParamListBase>, 'getState'>;
  route: { key: string };
}

/** Whether a section is open, also while a page lies over it, unlike `isFocused`. */
function isOpen({ navigation, route }: Section): boolean {
  const { routes, index } = navigation.getState();
  // Compares keys, which belong to one route in this navigator's state. An index without a route
  // gives undefined and so counts as not open.
  return routes[index]?.key === route.key;
}
