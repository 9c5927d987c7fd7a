/*
 * Shows the change due in a coloured panel, with the amount as large as the panel's width allows.
 * The width is measured on layout and kept by the hook, so a new width leads to another render
 * with a newly fitted font size. A change of zero is told in words and in a smaller style.
 */
import { StyleSheet, View } from 'react-native';

import { SilentIcon } from '@/components/display/SilentIcon';
import { Text } from '@/components/display/Text';
import { useLayoutWidth } from '@/components/layout/useMeasured';
import { FadeInView } from '@/components/motion/FadeInView';
import { fitFontSize, KEY_AMOUNT_FLOOR } from '@/format/fitText';
import { formatInr } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

interface ChangePanelProps {
  /** Rupees. */
  change: number;
}

/**
 * Used for the first render, before onLayout has reported the real width.
 */
const USUAL_WIDTH = 280;
const ICON_SIZE = 28;
/** The icon and the room beside it. */
const BESIDE_TEXT = 40;

/** What the customer gets back, large enough to be read while counting. */
export function ChangePanel({ change }: ChangePanelProps) {
  const t = useT();
  const { colors, fonts } = useAppTheme();
  const [width, measure] = useLayoutWidth(USUAL_WIDTH);
  const text =
    change > 0 ? t('billing.payment.change', { amount: formatInr(change) }) : t('billing.payment.noChange');

  const { fontSize: base, lineHeight } = fonts.kpiLarge;
  // Depends on the finished text, translation included, so the same amount may come out smaller in
  // a language with longer words.
  const fontSize = fitFontSize({ text, availableWidth: width - BESIDE_TEXT, base, floor: KEY_AMOUNT_FLOOR });
  // Keeps the proportion of the theme's style, so a smaller font doesn't leave wide gaps if the
  // text runs to its second line.
  const large = { fontSize, lineHeight: (lineHeight * fontSize) / base };

  return (
    <FadeInView duration="fast" from={{ opacity: 0.4, translateY: 0, scale: 0.94 }}>
      <View onLayout={measure} style={[styles.panel, { backgroundColor: colors.successContainer }]}>
        <SilentIcon icon="cash" size={ICON_SIZE} color={colors.success} />
        <Text
          variant={change > 0 ? 'kpiLarge' : 'titleMedium'}
          numberOfLines={2}
          accessibilityLiveRegion="polite"
          style={[styles.text, { color: colors.success }, change > 0 && large]}
        >
          {text}
        </Text>
      </View>
    </FadeInView>
  );
}

/**
 * flex: 1 holds the text to the room beside the icon, so it wraps there and doesn't push past the
 * panel's edge.
 */
const styles = StyleSheet.create({
  panel: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    padding: spacing.md,
    borderRadius: radius.control,
  },
  text: { flex: 1 },
});
