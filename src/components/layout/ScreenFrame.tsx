/*
 * Lays out a screen's column and the compact header that fades in at its top. Both parts take the
 * same scroll position: the frame reads from it whether the floating button folds, the header
 * whether and where to appear. The frame passes that state, the footer's measured height and the
 * width limit down through a context, so components that read them must be drawn inside it.
 */
import { useSyncExternalStore, type ReactNode } from 'react';
import { Animated, KeyboardAvoidingView, StyleSheet, View } from 'react-native';

import { useHeaderHeight } from '@/navigation/useBarHeights';
import { useAppTheme } from '@/theme/useAppTheme';

import { HEADER_REST, type ScrollPosition } from './createScrollPosition';
import { useFabCollapsed } from './Fab';
import { useMeasured } from './useMeasured';
import { ScreenLayoutContext, type ScreenLayout } from './useScreenLayout';

interface ScreenFrameProps extends Pick<ScreenLayout, 'maxWidth' | 'scrollRef'> {
  position: ScrollPosition;
  hasFab: boolean;
  footer?: ReactNode;
  keyboardAvoiding: boolean;
  children: ReactNode;
}

/** The column of a screen that ends above the keyboard, with the footer at its end. */
export function ScreenFrame({
  maxWidth,
  scrollRef,
  position,
  hasFab,
  footer,
  keyboardAvoiding,
  children,
}: ScreenFrameProps) {
  const headerHeight = useHeaderHeight();
  // The height is 0 until the footer has been laid out, so the first drawing reports no footer.
  const [footerHeight = 0, measureFooter] = useMeasured('height');
  const fabCollapsed = useFabCollapsed(position);

  // Without a floating button the context says "not folded" and 0, whatever the position and
  // footer are.
  const screenLayout = {
    maxWidth,
    scrollRef,
    fabCollapsed: hasFab && fabCollapsed,
    footerHeight: hasFab && footer ? footerHeight : 0,
  };

  return (
    <ScreenLayoutContext value={screenLayout}>
      <KeyboardAvoidingView
        behavior="padding"
        enabled={keyboardAvoiding}
        keyboardVerticalOffset={headerHeight}
        style={styles.column}
      >
        {children}
        {footer && <View onLayout={measureFooter}>{footer}</View>}
      </KeyboardAvoidingView>
    </ScreenLayoutContext>
  );
}

interface CompactHeaderProps {
  position: ScrollPosition;
  children: ReactNode;
}

/** Stands in for the screen's header once that has scrolled away. */
export function CompactHeader({ position, children }: CompactHeaderProps) {
  const { colors } = useAppTheme();
  const isShown = useSyncExternalStore(position.subscribe, position.isPastHeader);
  const headerEnd = useSyncExternalStore(position.subscribe, position.headerEnd);
  // This return has to stay below the hooks, which must run in the same order at each drawing.
  if (!isShown) return null;

  // With a header of 120, headerEnd is 88: opacity is 0 at 88, 0.5 at 104 and 1 from 120 on, where
  // clamping holds it.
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
  column: { flex: 1 },
  bar: { position: 'absolute', top: 0, left: 0, right: 0, borderBottomWidth: StyleSheet.hairlineWidth },
});
