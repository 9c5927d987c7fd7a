import type { ReactNode } from 'react';
import {
  PixelRatio,
  StyleSheet,
  Text as PlainText,
  View,
  type StyleProp,
  type TextProps as PlainTextProps,
  type ViewStyle,
} from 'react-native';

import { withGoodBreaks } from '@/format/lineBreaks';
import type { TextVariant } from '@/theme/typeScale';
import { useAppTheme } from '@/theme/useAppTheme';

import { useCrowded } from '../layout/useCrowded';
import { useResponsive } from '../layout/useResponsive';

interface TextProps extends PlainTextProps {
  variant?: TextVariant;
}

/** All text of the app, in a variant of the type scale. */
export function Text({ variant, style, children, 'aria-live': live, ...text }: TextProps) {
  const { colors, fonts } = useAppTheme();
  return (
    <PlainText
      // Android knows `aria-live` only of views.
      accessibilityLiveRegion={live === 'off' ? 'none' : live}
      {...text}
      style={[styles.text, { color: colors.onSurface }, fonts[variant ?? 'default'], style]}
    >
      {typeof children === 'string' ? withGoodBreaks(children, PixelRatio.getFontScale()) : children}
    </PlainText>
  );
}

interface WordsProps {
  children: ReactNode;
  style?: StyleProp<ViewStyle>;
}

/** What a long word takes at the normal text size. */
const LONG_WORD = 88;

/**
 * The words of a line that wraps. In large letters whatever stands beside them goes below, before a word
 * breaks.
 */
export function Words({ children, style }: WordsProps) {
  const { fontScale } = useResponsive();
  const minWidth = useCrowded() ? '80%' : LONG_WORD * fontScale;
  return <View style={[styles.words, fontScale > 1 && { minWidth }, style]}>{children}</View>;
}

const styles = StyleSheet.create({ text: { textAlign: 'left' }, words: { flex: 1 } });
