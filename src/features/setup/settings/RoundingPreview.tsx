/*
 * Shows what the chosen rounding rule does to a fixed sample bill, in words that differ by whether
 * the amount changes.
 */
import { StyleSheet, View } from 'react-native';

import { Text } from '@/components/display/Text';
import { FadeInView } from '@/components/motion/FadeInView';
import { formatInr } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { roundBill, type InvoiceRounding } from './invoiceRounding';

/** In paise. */
const SAMPLE = 12_365;

/** What a rule does to a bill. */
export function RoundingPreview({ rule }: { rule: InvoiceRounding }) {
  const t = useT();
  const { colors } = useAppTheme();
  // Stays in paise, like the sample. A rule that returned 12,400 would be shown as 123.65 becoming
  // 124 rupees, and one that returned 12,365 as a bill that stays.
  const rounded = roundBill(SAMPLE, rule);
  // `formatInr` takes rupees, so paise are divided by 100 only for display.
  const bill = formatInr(SAMPLE / 100);
  return (
    <View aria-live="polite" style={[styles.box, { backgroundColor: colors.surfaceContainerHighest }]}>
      <FadeInView key={rule} duration="fast" from={{ opacity: 0.4, translateY: 0 }}>
        <Text variant="titleSmall">
          {rounded === SAMPLE
            ? t('setup.settings.billStays', { bill })
            : t('setup.settings.billBecomes', { bill, rounded: formatInr(rounded / 100) })}
        </Text>
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
          {t(`setup.settings.roundingNote.${rule}`)}
        </Text>
      </FadeInView>
    </View>
  );
}

const styles = StyleSheet.create({
  box: { padding: spacing.md, borderRadius: radius.control },
});
