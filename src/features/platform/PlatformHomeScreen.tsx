/*
 * Shows an intro and a grid of tiles, one for each platform task that the signed-in user may do.
 * The tiles come from a constant table, are filtered by permission on each render, and navigate to
 * their route when pressed. Someone with neither permission sees the intro above an empty grid.
 */
import { QuickActionTile } from '@/components/cards/QuickActionTile';
import { Text } from '@/components/display/Text';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { useAppTheme } from '@/theme/useAppTheme';

/**
 * `as const` keeps keys, routes and permissions as literal types, which the translation keys and
 * `navigate` below are built on. Each `key` also names the tile's texts and its test ID, so
 * renaming one means renaming those too.
 */
const PLATFORM_TILES = [
  {
    key: 'organizations',
    route: 'PlatformOrganizations',
    icon: 'domain',
    tone: 'indigo',
    permission: 'platform.organizations.manage',
  },
  {
    key: 'retention',
    route: 'PlatformRetention',
    icon: 'archive-lock-outline',
    tone: 'slate',
    permission: 'platform.retention.run',
  },
] as const;

/** The first screen of those who run the service for all pharmacies. */
export function PlatformHomeScreen({ navigation }: ScreenProps<'PlatformHome'>) {
  const t = useT();
  const { canOrgWide } = useAuth();
  const { colors } = useAppTheme();
  return (
    <ScreenContainer maxWidth="content" testID="platform-home-screen">
      <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
        {t('platform.home.intro')}
      </Text>
      <ResponsiveGrid minItemWidth={220} maxColumns={3}>
        {PLATFORM_TILES.filter(({ permission }) => canOrgWide(permission)).map(
          ({ key, route, icon, tone }) => (
            <QuickActionTile
              key={key}
              icon={icon}
              tone={tone}
              label={t(`platform.home.${key}.label`)}
              description={t(`platform.home.${key}.description`)}
              onPress={() => navigation.navigate(route)}
              testID={`platform-${key}`}
            />
          ),
        )}
      </ResponsiveGrid>
    </ScreenContainer>
  );
}
