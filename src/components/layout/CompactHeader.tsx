/*
 * Shows a slim bar over the top of the page while the scroll position reports that the header has
 * been passed. Two values of the position are subscribed to and cause a render; the opacity
 * follows the animated scroll value without one.
 */
import { useSyncExternalStore, type ReactNode } from 'react';
import { Animated, StyleSheet } from 'react-native';

import { useAppTheme } from '@/theme/useAppTheme';

import { HEADER_REST, type ScrollPosition } from './createScrollPosition';

interface CompactHeaderProps {
  position: ScrollPosition;
  children: ReactNode;
}

/** Stands in for the screen's header once that has scrolled away. */
export function CompactHeader({ position, children }: CompactHeaderProps) {
  const { colors } = useAppTheme();
  const isShown = useSyncExternalStore(position.subscribe, position.isPastHeader);
  const headerEnd = useSyncExternalStore(position.subscribe, position.headerEnd);
  if (!isShown) return null;

  // With a headerEnd of 100 the bar is clear at 100 and solid at 100 + HEADER_REST; clamping holds
  // it there further down.
  const opacity = position.animated.interpolate({
    inputRange: [headerEnd, headerEnd + HEADER_REST],
    outputRange: [0, 1],
    extrapolate: 'clamp',
  });
  return (
    <Animated.View
      style={[
        styles.bar,
        { backgroundColor: colors.background, borderBottomColor: colors.hairline, opacity },
      ]}
    >
      {children}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  bar: { position: 'absolute', top: 0, left: 0, right: 0, borderBottomWidth: StyleSheet.hairlineWidth },
});
