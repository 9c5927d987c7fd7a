import { BottomTabBarHeightCallbackContext, type BottomTabBarProps } from '@react-navigation/bottom-tabs';
import { use, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { useBottomInset } from '@/components/layout/useBottomInset';
import { useKeyboardVisible } from '@/components/layout/useKeyboard';
import { useScreenFocused } from '@/navigation/useScreenFocused';
import { layout } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { TabItems } from './TabItems';

/** The section tabs of a phone; they make room for the keyboard. */
export function NavigationBar({ insets, ...tabs }: BottomTabBarProps) {
  const theme = useAppTheme();
  const keyboard = useKeyboardVisible();
  const isInFront = useScreenFocused();
  const { register } = useBottomInset();
  const reportHeight = use(BottomTabBarHeightCallbackContext);
  const height = layout.navBarHeight + insets.bottom;

  useEffect(() => {
    reportHeight?.(keyboard.visible ? 0 : height);
  }, [reportHeight, keyboard.visible, height]);

  useEffect(() => {
    if (isInFront && !keyboard.visible) return register(height);
  }, [isInFront, keyboard.visible, register, height]);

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
