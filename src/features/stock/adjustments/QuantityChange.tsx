/*
 * Shows a quantity as a coloured pill with an arrow and a signed figure. The sign of the number
 * selects one of three looks, and that one choice decides the colours, the icon and the sentence
 * for screen readers.
 */
import { StyleSheet, View } from 'react-native';

import { SilentIcon } from '@/components/display/SilentIcon';
import { toneColors } from '@/components/display/statusTone';
import { Text } from '@/components/display/Text';
import { formatQuantity } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { maxFontScale, radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { signedQuantity } from '../stockTexts';

interface QuantityChangeProps {
  /** In base units; negative when stock leaves. */
  quantity: number;
  /** Read out after the quantity. */
  unit?: string;
  size?: 'sm' | 'md';
}

/**
 * The keys are also the last part of the text keys under stock.quantityChange, so a key renamed
 * here needs its text renamed as well.
 */
const LOOKS = {
  adds: { tone: 'success', icon: 'arrow-up' },
  removes: { tone: 'error', icon: 'arrow-down' },
  none: { tone: 'neutral', icon: 'equal' },
} as const;

/** A quantity with its sign, coloured by whether stock comes in or goes. */
export function QuantityChange({ quantity, unit, size = 'md' }: QuantityChangeProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // NaN and negative zero both become 0, so they get the neutral look and not an arrow.
  const value = Number(quantity) || 0;
  const change = value === 0 ? 'none' : value > 0 ? 'adds' : 'removes';
  const { tone, icon } = LOOKS[change];
  const { container, onContainer: color } = toneColors(colors, tone);
  const isSmall = size === 'sm';
  // Leaves out the sign, because the sentence chosen by change already tells the direction: -5
  // with the unit "tablets" hands "5 tablets" to the text for removes.
  const spoken = [formatQuantity(Math.abs(value)), unit].filter(Boolean).join(' ');

  // Being accessible as a whole, the pill is read out as one element with this label, not as a
  // separate icon and figure.
  return (
    <View
      accessible
      aria-label={t(`stock.quantityChange.${change}`, { quantity: spoken })}
      style={[styles.pill, { minHeight: isSmall ? 28 : 32, backgroundColor: container }]}
    >
      <SilentIcon icon={icon} size={isSmall ? 14 : 16} color={color} />
      <Text
        variant={isSmall ? 'labelLarge' : 'titleMedium'}
        maxFontSizeMultiplier={maxFontScale.chip}
        style={[styles.figure, { color }]}
      >
        {signedQuantity(value)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-end',
    gap: spacing.xs,
    paddingHorizontal: spacing.md,
    borderRadius: radius.pill,
  },
  figure: { fontVariant: ['tabular-nums'] },
});
