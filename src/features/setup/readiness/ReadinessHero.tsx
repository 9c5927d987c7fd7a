/*
 * Draws the summary card of a readiness report: a ring of check counts beside a headline and a
 * line of figures. The headline and the look of the card follow the report's own ready, warnings
 * and blockers, while the ring and the figures are counted from its checks.
 */
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { SuccessMark } from '@/components/display/SuccessMark';
import { Text } from '@/components/display/Text';
import { useCrowded } from '@/components/layout/useCrowded';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { countChecks, type ReadinessReport } from './readiness';
import { ReadinessRing } from './ReadinessRing';

/** Whether the branch can bill, and how far it has come. */
export function ReadinessHero({ report }: { report: ReadinessReport }) {
  const t = useT();
  const { colors } = useAppTheme();
  const isCrowded = useCrowded();
  const { branchName: name, ready, warnings, blockers, checks } = report;
  // Counted once and shared by the ring, its accessibility label and the line of figures, so these
  // three cannot disagree.
  const counts = countChecks(checks);

  // The order of the tests matters: a branch that is not ready shows its blockers even when it
  // also has warnings. Ready with 2 warnings gives the "with to-do" text with count 2; ready with
  // 0 gives the plain one.
  function headline(): string {
    if (!ready) return t('setup.readiness.notReady', { name, count: blockers });
    return warnings > 0
      ? t('setup.readiness.readyWithTodo', { name, count: warnings })
      : t('setup.readiness.ready', { name });
  }

  // When space is crowded the ring is dropped along with its success mark, and the texts alone
  // carry the result.
  return (
    <AppCard variant={ready ? 'tonal' : 'elevated'} tone="success" testID="readiness-summary">
      <View style={styles.line}>
        {!isCrowded && (
          <View>
            <ReadinessRing
              counts={counts}
              size={96}
              thickness={10}
              isReady={ready}
              accessibilityLabel={t('setup.readiness.ringA11y', counts)}
            />
            {ready && (
              <View style={styles.mark}>
                <SuccessMark label={t('setup.readiness.readyToBill')} />
              </View>
            )}
          </View>
        )}
        <View style={styles.texts}>
          <Text variant="titleMedium">{headline()}</Text>
          <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
            {t('setup.readiness.counts', counts)}
          </Text>
        </View>
      </View>
    </AppCard>
  );
}

/**
 * The mark fills the box around the ring and centres its content, so the success sign lands in the
 * middle, which ReadinessRing leaves without figures when isReady is set.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg },
  mark: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, gap: spacing.xs },
});
