/*
 * Turns an amount into formatted rupee text and draws it in one `Text`, with the rupee sign as a
 * smaller nested span if asked. The size comes from the caller or else from the variant, and the
 * line height follows it. Colour is picked by `toneStyle`, which looks at the amount itself only
 * for the "auto" tone.
 */
import { StyleSheet, Text as TextSpan, type StyleProp, type TextStyle } from 'react-native';

import { formatInr } from '@/format/money';
import { FONT_FACES } from '@/platform/fontFaces';
import type { AppTheme } from '@/theme/theme';
import { maxFontScale } from '@/theme/tokens';
import type { TextVariant } from '@/theme/typeScale';
import { useAppTheme } from '@/theme/useAppTheme';

import { Text } from './Text';

export interface MoneyProps {
  amount: number | string | null | undefined;
  variant: TextVariant;
  /** "auto" warns of amounts below zero. */
  tone?: 'default' | 'auto' | 'muted' | 'success' | 'warning' | 'error' | 'onHero';
  align?: TextStyle['textAlign'];
  strike?: boolean;
  /** Draws the rupee sign of a large amount smaller than its digits. */
  symbolScale?: boolean;
  /** Shrinks a large amount to its box; others may run to a second line. */
  fit?: boolean;
  fontSize?: number;
  style?: StyleProp<TextStyle>;
  testID?: string;
}

/**
 * At a size of 36 the sign is drawn at 25, which is 25.2 rounded.
 */
export const RUPEE_SCALE = 0.7;

/** Draws one amount in the size that it is given. */
export function Money({
  amount,
  variant,
  tone,
  align,
  strike = false,
  symbolScale = false,
  fit = false,
  fontSize,
  style,
  testID,
}: MoneyProps) {
  const { colors, fonts } = useAppTheme();
  const font = fonts[variant];
  const size = fontSize ?? font.fontSize;
  const text = formatInr(amount);
  // Splitting keeps what stands before the sign, so "-₹5,000.00" becomes "-" and "5,000.00".
  // Without `symbolScale` the whole text is the first part and `afterSign` stays undefined, so no
  // separate sign is drawn.
  const [beforeSign, afterSign] = symbolScale ? text.split('₹') : [text];

  // The caller's style comes last in the list and so wins over the size, tone and alignment set
  // here.
  return (
    <Text
      variant={variant}
      maxFontSizeMultiplier={fit || variant.startsWith('kpi') ? maxFontScale.kpi : undefined}
      numberOfLines={fit ? 2 : undefined}
      style={[
        styles.figures,
        size !== font.fontSize && {
          fontSize: size,
          lineHeight: Math.round((font.lineHeight * size) / font.fontSize),
        },
        toneStyle(colors, tone, amount),
        align && { textAlign: align },
        strike && styles.struck,
        style,
      ]}
      testID={testID}
    >
      {beforeSign}
      {afterSign && (
        <TextSpan style={[FONT_FACES.medium, { fontSize: Math.round(size * RUPEE_SCALE) }]}>₹</TextSpan>
      )}
      {afterSign}
    </Text>
  );
}

function toneStyle(colors: AppTheme['colors'], tone: MoneyProps['tone'], amount: MoneyProps['amount']) {
  switch (tone) {
    case 'auto':
      // Null counts as 0 and undefined as NaN; neither is below zero, so both keep the normal
      // colour.
      return Number(amount) < 0 && { color: colors.error };
    case 'muted':
      return { color: colors.onSurfaceVariant };
    case 'success':
    case 'warning':
    case 'error':
    case 'onHero':
      return { color: colors[tone] };
    default:
      return undefined;
  }
}

const styles = StyleSheet.create({
  figures: { fontVariant: ['tabular-nums'] },
  struck: { textDecorationLine: 'line-through' },
});
