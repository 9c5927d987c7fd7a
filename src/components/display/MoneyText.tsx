import { StyleSheet, View } from 'react-native';

import { fitFontSize, KEY_AMOUNT_FLOOR, SMALL_AMOUNT_FLOOR } from '@/format/fitText';
import { formatInr } from '@/format/money';
import { maxFontScale } from '@/theme/tokens';
import type { TextVariant } from '@/theme/typeScale';
import { useAppTheme } from '@/theme/useAppTheme';

import { Money, RUPEE_SCALE, type MoneyProps } from './Money';
import { splitPlacement } from '../layout/splitStyle';
import { useLayoutWidth } from '../layout/useMeasured';
import { useResponsive } from '../layout/useResponsive';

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
  const [placement, rest] = splitPlacement(style);
  const isSmall = money.variant === 'kpiMedium';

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

const styles = StyleSheet.create({
  box: { alignSelf: 'stretch' },
});
