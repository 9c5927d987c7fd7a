import { StyleSheet, Text as PlainText, type TextProps as PlainTextProps } from 'react-native';

import { withGoodBreaks } from '@/format/lineBreaks';
import type { TextVariant } from '@/theme/typeScale';
import { useAppTheme } from '@/theme/useAppTheme';

interface TextProps extends PlainTextProps {
  variant?: TextVariant;
}

/** All text of the app, in a variant of the type scale. */
export function Text({ variant, style, children, ...text }: TextProps) {
  const { colors, fonts } = useAppTheme();
  return (
    <PlainText
      {...text}
      style={[styles.text, { color: colors.onSurface }, fonts[variant ?? 'default'], style]}
    >
      {typeof children === 'string' ? withGoodBreaks(children) : children}
    </PlainText>
  );
}

const styles = StyleSheet.create({ text: { textAlign: 'left' } });
