/*
 * Draws a centred card that explains why there are no charts yet and previews three of them as
 * icons with labels. It fetches nothing: the caller decides when to show it and passes its place
 * in the entrance order. The session supplies the branch name for the text and decides whether the
 * closing hint about billing appears.
 */
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { IconBadge } from '@/components/display/IconBadge';
import { Text } from '@/components/display/Text';
import { HIDDEN } from '@/components/motion/hidden';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

/**
 * Each key completes a text key, so 'trend' becomes 'home.empty.trend'. The const assertion keeps
 * the keys as literals rather than plain strings, which lets the template below be typed as exact
 * text keys.
 */
const PREVIEWS = [
  { key: 'trend', icon: 'chart-bar' },
  { key: 'mix', icon: 'chart-donut' },
  { key: 'top', icon: 'format-list-numbered' },
] as const;

/** Stands in place of the charts until the branch has sold something. */
export function InsightsEmptyCard({ enterIndex }: { enterIndex: number }) {
  const t = useT();
  const { colors } = useAppTheme();
  // The branch can be null by type, which is why its name is read with optional chaining below.
  // The hint about billing depends on the right to create sales, so nobody is pointed to a screen
  // for work they may not do.
  const { branch, can } = useAuth();
  const quiet = { color: colors.onSurfaceVariant };
  return (
    <AppCard enterIndex={enterIndex} testID="home-empty">
      <View style={styles.content}>
        <IconBadge above icon="chart-timeline-variant" size={56} />
        <Text role="heading" variant="titleLarge" style={styles.centred}>
          {t('home.empty.title')}
        </Text>
        <Text variant="bodyMedium" style={[styles.centred, quiet]}>
          {t('home.empty.body', { branch: branch?.name })}
        </Text>
        <View {...HIDDEN} style={styles.previews}>
          {PREVIEWS.map(({ key, icon }) => (
            <View key={key} style={styles.preview}>
              <IconBadge above icon={icon} tone="slate" />
              <Text variant="labelMedium" style={[styles.centred, quiet]}>
                {t(`home.empty.${key}`)}
              </Text>
            </View>
          ))}
        </View>
        {can('sales.create') && <Text style={styles.centred}>{t('home.empty.openBilling')}</Text>}
      </View>
    </AppCard>
  );
}

/**
 * The previews wrap onto further lines when the card is narrow. Their width stays between 88 and
 * 140, so short labels don't crowd together and long ones break instead of pushing their
 * neighbours away.
 */
const styles = StyleSheet.create({
  content: { alignItems: 'center', gap: spacing.md },
  centred: { textAlign: 'center' },
  previews: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: spacing.lg },
  preview: { alignItems: 'center', gap: spacing.xs, minWidth: 88, maxWidth: 140 },
});
