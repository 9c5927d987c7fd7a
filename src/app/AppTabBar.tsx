/*
 * Draws the section tabs in one of two shapes, a rail or a bar, and passes the navigator's props
 * on to it. The bar tells the navigator and the layout how much of the window's foot it covers,
 * and covers nothing while the keyboard is up.
 */
import { BottomTabBarHeightCallbackContext, type BottomTabBarProps } from '@react-navigation/bottom-tabs';
import { use, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { useBottomCover } from '@/components/layout/useBottomCover';
import { useKeyboardVisible } from '@/components/layout/useKeyboard';
import { layout } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { NavigationRail } from './NavigationRail';
import { TabItems } from './TabItems';

interface AppTabBarProps extends BottomTabBarProps {
  variant?: 'bar' | 'rail';
}

/** The section tabs: a bar at the foot of a phone, a rail at the side of a tablet. */
export function AppTabBar({ variant = 'bar', ...tabs }: AppTabBarProps) {
  return variant === 'rail' ? <NavigationRail {...tabs} /> : <NavigationBar {...tabs} />;
}

/** The section tabs of a phone; they make room for the keyboard. */
function NavigationBar({ insets, ...tabs }: BottomTabBarProps) {
  const theme = useAppTheme();
  const keyboard = useKeyboardVisible();
  const reportHeight = use(BottomTabBarHeightCallbackContext);
  // The system's inset is added here and given back as padding below. With an inset of 34 the bar
  // is 34 higher and the tabs keep their room.
  const height = layout.navBarHeight + insets.bottom;

  useEffect(() => {
    // The context may hold no callback, hence the optional call.
    reportHeight?.(keyboard.visible ? 0 : height);
  }, [reportHeight, keyboard.visible, height]);

  useBottomCover(keyboard.visible ? 0 : height);

  // Returns after the hooks, which React needs in the same order at each render, and which still
  // have to report the height of 0.
  if (keyboard.visible) return null;
  return (
    <View
      role="tablist"
      style={[
        styles.bar,
        theme.app.surfaces.raised,
        { height, paddingBottom: insets.bottom, paddingLeft: insets.left, paddingRight: insets.right },
      ]}
    >
      <TabItems {...tabs} variant="bar" />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row' },
});
