/*
 * Draws the tabs at the foot of the window at a height that the parent works out. It reports that
 * height to the navigator and to the layout, and reports 0 while the keyboard is up, when it draws
 * nothing.
 */
import { BottomTabBarHeightCallbackContext, type BottomTabBarProps } from '@react-navigation/bottom-tabs';
import { use, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { useBottomCover } from '@/components/layout/useBottomCover';
import { useKeyboardVisible } from '@/components/layout/useKeyboard';
import { useResponsive } from '@/components/layout/useResponsive';
import { useAppTheme } from '@/theme/useAppTheme';

import { TabItems } from './TabItems';

interface NavigationBarProps extends BottomTabBarProps {
  /** The bar's height, together with the system's own bar below it. */
  height: number;
}

/** The section tabs at the foot of a phone; they make room for the keyboard. */
export function NavigationBar({ height, insets, ...tabs }: NavigationBarProps) {
  const theme = useAppTheme();
  const { isLow } = useResponsive();
  const keyboard = useKeyboardVisible();
  const reportHeight = use(BottomTabBarHeightCallbackContext);

  useEffect(() => {
    // Runs again when the keyboard or the height changes, so that screens which reckon with the
    // bar don't keep room for one that is hidden.
    reportHeight?.(keyboard.visible ? 0 : height);
  }, [reportHeight, keyboard.visible, height]);

  useBottomCover(keyboard.visible ? 0 : height);

  // Has to stay below the hooks: they run in each render, also in those that draw nothing.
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
      <TabItems {...tabs} variant={isLow ? 'lowBar' : 'bar'} />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row' },
});
