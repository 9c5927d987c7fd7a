import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { QuickActionTile } from '@/components/cards/QuickActionTile';
import { STATUS_ICONS } from '@/components/display/icons';
import { InfoNote } from '@/components/feedback/InfoNote';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { useLayoutWidth } from '@/components/layout/useMeasured';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { FadeInView } from '@/components/motion/FadeInView';
import { useOptionalQuery } from '@/data/useOptionalQuery';
import { useT } from '@/i18n/useLanguage';
import { hasScreen } from '@/navigation/hasScreen';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

import { SetupHealth } from './SetupHealth';
import { SETUP_SECTIONS } from './setupSections';
import { fetchReadiness } from '../readiness/readiness';

interface SetupHomeProps {
  navigation: { navigate: (route: string) => void };
}

/** All that is set up before and while the business bills, and how far the branch has come with it. */
export function SetupHomeScreen({ navigation }: SetupHomeProps) {
  const t = useT();
  const auth = useAuth();
  const { api, branch, can, canOrgWide } = auth;
  const hasHealth = branch !== null && can('settings.manage');
  const health = useOptionalQuery(() => fetchReadiness(api, branch?.branchId ?? ''), [], {
    enabled: hasHealth,
  });
  const [refreshing, setRefreshing] = useState(false);
  const [width, measure] = useLayoutWidth();

  const refresh = async () => {
    setRefreshing(true);
    await health.reload();
    setRefreshing(false);
  };

  const sections = SETUP_SECTIONS.map(({ key, tiles }) => ({
    key,
    tiles: tiles.filter(({ route, allowed }) => (!allowed || allowed(auth)) && hasScreen(route)),
  })).filter(({ tiles }) => tiles.length > 0);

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
  if (width < 480) return 1;
  return width < 840 ? 2 : 3;
}

const styles = StyleSheet.create({
  sections: { gap: spacing.lg },
  section: { gap: spacing.sm },
});
