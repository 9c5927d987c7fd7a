import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { SkeletonCard } from '@/components/states/SkeletonCard';
import type { OptionalQuery } from '@/data/useOptionalQuery';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import { countChecks, type ReadinessReport } from '../readiness/readiness';
import { ReadinessRing } from '../readiness/ReadinessRing';

interface SetupHealthProps {
  health: OptionalQuery<ReadinessReport>;
  /**
   * Stands in as subtitle when the report's own branchName is missing or empty, as `||` skips
   * both.
   */
  branchName: string;
  onOpen: () => void;
}

/** How far the selected branch has come with its setup; nothing where the server doesn't say. */
export function SetupHealth({ health: { status, data }, branchName, onOpen }: SetupHealthProps) {
  const t = useT();
  if (status === 'loading') return <SkeletonCard lines={2} testID="setup-health-loading" />;
  // A status other than loading and ready leaves the place empty, without a message. The check of
  // data also lets the code below read data.checks without a guard.
  if (status !== 'ready' || !data) return null;

  const counts = countChecks(data.checks);
  const { todo, blocking } = counts;
  return (
    <AppCard
      title={t('setup.home.health.title')}
      subtitle={data.branchName || branchName}
      actions={
        <AppButton
          size="sm"
          variant="tonal"
          icon="clipboard-check-outline"
          title={t('setup.home.health.open')}
          onPress={onOpen}
          testID="setup-health-open"
        />
      }
      testID="setup-health"
    >
      <View style={styles.line}>
        <ReadinessRing
          counts={counts}
          size={80}
          thickness={8}
          accessibilityLabel={t(
            blocking > 0 ? 'setup.home.health.a11yBlocking' : 'setup.home.health.a11y',
            counts,
          )}
        />
        <View style={styles.texts}>
          <Text variant="titleMedium">{t('setup.home.health.done', counts)}</Text>
          <View style={styles.chips}>
            {blocking > 0 && (
              <StatusChip
                tone="error"
                icon="alert-octagon-outline"
                label={t('setup.home.health.blocking', { count: blocking })}
              />
            )}
            {todo > 0 && (
              <StatusChip
                tone="warning"
                icon="alert-outline"
                label={t('setup.home.health.todo', { count: todo })}
              />
            )}
            {blocking + todo === 0 && (
              <StatusChip tone="success" icon="check-circle-outline" label={t('setup.home.health.ready')} />
            )}
          </View>
          {blocking > 0 && (
            <Text variant="bodyMedium">{t('setup.home.health.stops', { count: blocking })}</Text>
          )}
        </View>
      </View>
    </AppCard>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg },
  texts: { flex: 1, gap: spacing.sm },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
});
