/*
 * Shows the start of the settings: a readiness card for the selected branch and below it the
 * sections of tiles from SETUP_SECTIONS. The signed-in user's rights decide whether readiness is
 * fetched and shown, which tiles appear, and which of them carry a lock. One query, held by the
 * screen, feeds the card and is what pulling down reloads; the tiles are worked out anew on each
 * render. The measured width of the tile area sets how many columns the grids may have.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { QuickActionTile } from '@/components/cards/QuickActionTile';
import { STATUS_ICONS } from '@/components/display/icons';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { useLayoutWidth } from '@/components/layout/useMeasured';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { FadeInView } from '@/components/motion/FadeInView';
import { SkeletonCard } from '@/components/states/Skeleton';
import { useOptionalQuery, type OptionalQuery } from '@/data/useOptionalQuery';
import { useT } from '@/i18n/useLanguage';
import { hasScreen } from '@/navigation/openScreen';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

import { SETUP_SECTIONS } from './setupSections';
import { countChecks, fetchReadiness, type ReadinessReport } from '../readiness/readiness';
import { ReadinessRing } from '../readiness/ReadinessRing';

interface SetupHomeProps {
  navigation: { navigate: (route: string) => void };
}

/** The start of all settings, with how far the branch has come with them. */
export function SetupHomeScreen({ navigation }: SetupHomeProps) {
  const t = useT();
  const auth = useAuth();
  const { api, branch, can, canOrgWide } = auth;
  // Gates the query, the card and pulling to refresh together. Its null check also lets TypeScript
  // accept branch.name further down.
  const hasHealth = branch !== null && can('settings.manage');
  // The empty id only satisfies the type: without a branch hasHealth is false and the query is not
  // enabled.
  const health = useOptionalQuery(() => fetchReadiness(api, branch?.branchId ?? ''), [], {
    enabled: hasHealth,
  });
  const [refreshing, setRefreshing] = useState(false);
  const [width, measure] = useLayoutWidth();

  // Waits for the reload, so the spinner stays until reload has resolved.
  const refresh = async () => {
    setRefreshing(true);
    await health.reload();
    setRefreshing(false);
  };

  // A tile without `allowed` is open to everybody, yet hasScreen can still drop it. Sections left
  // without tiles go too, so no header stands alone: for a user without users.view both tiles of
  // 'people' fall away, and the section with them.
  const sections = SETUP_SECTIONS.map(({ key, tiles }) => ({
    key,
    tiles: tiles.filter(({ route, allowed }) => (!allowed || allowed(auth)) && hasScreen(route)),
  })).filter(({ tiles }) => tiles.length > 0);

  // The view-only note asks for settings.manage org-wide, while each lock asks the tile's own
  // rule. Someone who holds that permission for one branch alone therefore reads the note and
  // still finds tiles such as AiSettings unlocked.
  return (
    <ScreenContainer
      testID="setup-home"
      refreshing={refreshing}
      onRefresh={hasHealth ? () => void refresh() : undefined}
    >
      {!canOrgWide('settings.manage') && (
        <InfoNote icon={STATUS_ICONS.locked} testID="setup-view-only">
          {t('setup.home.viewOnly')}
        </InfoNote>
      )}
      {hasHealth && (
        <SetupHealth
          health={health}
          branchName={branch.name}
          onOpen={() => navigation.navigate('Readiness')}
        />
      )}
      <FadeInView style={styles.sections} onLayout={measure}>
        {sections.map(({ key, tiles }) => (
          <View key={key} style={styles.section}>
            <SectionHeader title={t(`setup.home.sections.${key}`)} />
            <ResponsiveGrid minItemWidth={200} maxColumns={mostColumns(width)}>
              {tiles.map(({ route, icon, manages }) => (
                <QuickActionTile
                  key={route}
                  layout="row"
                  icon={icon}
                  tone="slate"
                  label={t(`setup.home.tiles.${route}.title`)}
                  description={t(`setup.home.tiles.${route}.description`)}
                  locked={!manages(auth)}
                  onPress={() => navigation.navigate(route)}
                  testID={`setup-${route}`}
                />
              ))}
            </ResponsiveGrid>
          </View>
        ))}
      </FadeInView>
    </ScreenContainer>
  );
}

/** A tile has an icon before its texts, and they need room. */
function mostColumns(width: number): number {
  // The bounds belong to the wider step: 479 gives 1 column, 480 and 839 give 2, 840 gives 3.
  if (width < 480) return 1;
  return width < 840 ? 2 : 3;
}

interface SetupHealthProps {
  health: OptionalQuery<ReadinessReport>;
  branchName: string;
  onOpen: () => void;
}

/** How far the selected branch has come with its setup; nothing where the server doesn't say. */
function SetupHealth({ health: { status, data }, branchName, onOpen }: SetupHealthProps) {
  const t = useT();
  if (status === 'loading') return <SkeletonCard lines={2} testID="setup-health-loading" />;
  // A status that is neither loading nor ready hides the card without a message, and the tiles
  // below don't depend on it.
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
      <View style={styles.health}>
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

/**
 * `texts` takes the width that the ring leaves, and `chips` wraps, so chips that don't fit side by
 * side move to a new line.
 */
const styles = StyleSheet.create({
  sections: { gap: spacing.lg },
  section: { gap: spacing.sm },
  health: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg },
  texts: { flex: 1, gap: spacing.sm },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
});
