import type { ReactNode } from 'react';
import { KeyboardAvoidingView, StyleSheet, View } from 'react-native';

import { useHeaderHeight } from '@/navigation/useBarHeights';

import type { ScrollPosition } from './createScrollPosition';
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
  const [footerHeight = 0, measureFooter] = useMeasured('height');
  const fabCollapsed = useFabCollapsed(position);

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

const styles = StyleSheet.create({ column: { flex: 1 } });
