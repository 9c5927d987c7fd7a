/*
 * Chooses between two ways of drawing an amount. A variant whose name starts with "kpi" and that
 * has `fit` set goes through `FittedMoney`, which measures its box, works out a font size and
 * hands that to `Money`; all others go to `Money` directly with the size of their variant. `Money`
 * formats the amount, draws the sign and digits and takes its colour from `toneStyle`.
 */
import { StyleSheet, Text as TextSpan, View, type StyleProp, type TextStyle } from 'react-native';

import { fitFontSize, KEY_AMOUNT_FLOOR, SMALL_AMOUNT_FLOOR } from '@/format/fitText';
import { formatInr } from '@/format/money';
import { FONT_FACES } from '@/platform/fontFaces';
import type { AppTheme } from '@/theme/theme';
import { maxFontScale } from '@/theme/tokens';
import type { TextVariant } from '@/theme/typeScale';
import { useAppTheme } from '@/theme/useAppTheme';

import { Text } from './Text';
import { splitPlacement } from '../layout/splitStyle';
import { useLayoutWidth } from '../layout/useMeasured';
import { useResponsive } from '../layout/useResponsive';

/**
 * The variant is optional here, since `size` supplies one when it is left out; a variant that is
 * given wins over `size`.
 */
interface MoneyTextProps extends Omit<MoneyProps, 'variant'> {
  variant?: TextVariant;
  size?: keyof typeof SIZES;
}

const SIZES = {
  body: 'bodyLarge',
  title: 'titleMedium',
  headline: 'kpiLarge',
  display: 'kpiHero',
} as const satisfies Record<string, TextVariant>;

/** An amount in rupees. */
export function MoneyText({ size = 'body', variant = SIZES[size], symbolScale, ...money }: MoneyTextProps) {
  // The smaller rupee sign is kept to the two largest variants; elsewhere `symbolScale` is passed
  // on as false or undefined, whatever the caller asked for.
  const isLarge = variant === 'kpiHero' || variant === 'kpiLarge';
  const Form = money.fit && variant.startsWith('kpi') ? FittedMoney : Money;
  return <Form {...money} variant={variant} symbolScale={isLarge && symbolScale} />;
}

/** In a small card the digits run a little wider than estimated, and one without room goes to the next line. */
const SURELY_FITS = 0.96;

/** Draws a large amount as large as its box allows. */
function FittedMoney({ style, ...money }: MoneyProps) {
  const { fonts } = useAppTheme();
  const { fontScale } = useResponsive();
  const [width, measure] = useLayoutWidth();
  // The box is measured on the outer view, so the placement part of the style has to sit there,
  // while the rest goes to the text inside.
  const [placement, rest] = splitPlacement(style);
  const isSmall = money.variant === 'kpiMedium';

  // The estimate must use the same text, font scale cap and sign scale that `Money` draws with, or
  // the size will not match the box. For `kpiMedium` a box 100 wide counts as 96, and its floor is
  // a different one from that of the larger variants.
  const fontSize = fitFontSize({
    text: formatInr(money.amount),
    availableWidth: isSmall ? width * SURELY_FITS : width,
    base: fonts[money.variant].fontSize,
    floor: isSmall ? SMALL_AMOUNT_FLOOR : KEY_AMOUNT_FLOOR,
    fontScale,
    maxFontSizeMultiplier: maxFontScale.kpi,
    symbolScale: money.symbolScale ? RUPEE_SCALE : 1,
  });

  return (
    <View style={[placement, styles.box]} onLayout={measure}>
      <Money {...money} fontSize={fontSize} style={rest} />
    </View>
  );
}

interface MoneyProps {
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
 * Used twice, for the estimate in `FittedMoney` and for the drawn sign in `Money`, so that both
 * reckon with the same width.
 */
const RUPEE_SCALE = 0.7;

/** Draws one amount in the size that it is given. */
function Money({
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
  // A size from `FittedMoney` replaces that of the variant, and the line height below is then
  // scaled by the same ratio, so that shrunken digits don't keep the tall line of the full size.
  const size = fontSize ?? font.fontSize;
  const text = formatInr(amount);
  // "-₹5,000.00" splits into "-" and "5,000.00", which keeps the minus in front of the sign. An
  // unsplit text lands whole in `beforeSign`.
  const [beforeSign, afterSign] = symbolScale ? text.split('₹') : [text];

  // A struck amount is muted unless a tone is given; even "default" counts as given and keeps the
  // normal text colour.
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
        toneStyle(colors, tone ?? (strike ? 'muted' : undefined), amount),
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
      // Works for text too, as "-5000" is turned into a number first. What cannot be read as a
      // number gives NaN, which is not below zero and adds no colour.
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

/**
 * The box stretches across its parent so that the measured width is the room there is, not the
 * width of the digits.
 */
const styles = StyleSheet.create({
  box: { alignSelf: 'stretch' },
  figures: { fontVariant: ['tabular-nums'] },
  struck: { textDecorationLine: 'line-through' },
});
