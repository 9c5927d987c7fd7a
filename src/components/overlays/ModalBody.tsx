/*
 * Wraps the content of a dialog or sheet in a plain view or, with `scroll`, in a scroll view whose
 * layout is passed down through context.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { spacing } from '@/theme/tokens';

import { ScreenLayoutContext, useScrollLayout } from '../layout/useScreenLayout';

interface ModalBodyProps {
  scroll: boolean;
  fill: boolean;
  /** Of the content. */
  style: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** The part that gives way when a dialog or sheet is too high for the window. */
export function ModalBody({ scroll, fill, style, children }: ModalBodyProps) {
  const [scrollRef, layout] = useScrollLayout();
  const size = [styles.body, fill && styles.filling];

  // The hook has run by now, so its order holds when `scroll` changes. Such a change swaps the
  // element type, though: the children mount anew and lose their state.
  if (!scroll) return <View style={[size, styles.content, style]}>{children}</View>;
  return (
    <ScreenLayoutContext value={layout}>
      <ScrollView
        ref={scrollRef}
        keyboardShouldPersistTaps="handled"
        style={size}
        contentContainerStyle={[styles.content, style]}
      >
        {children}
      </ScrollView>
    </ScreenLayoutContext>
  );
}

const styles = StyleSheet.create({
  body: { flexGrow: 0, flexShrink: 1 },
  filling: { flexGrow: 1 },
  content: { gap: spacing.md },
});
