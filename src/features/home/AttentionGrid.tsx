/*
 * Turns the dashboard summary into tiles for pending approvals, low stock and stock near or past
 * its expiry. Each tile is first described as plain data and then drawn by one shared KpiCard
 * mapping, so colour, icon and caption follow from its figure. Without the 'inventory.view'
 * permission the figures still show, but the tiles can't be pressed.
 */
import { StyleSheet } from 'react-native';

import { KpiCard } from '@/components/cards/KpiCard';
import { Text } from '@/components/display/Text';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { FadeInView } from '@/components/motion/FadeInView';
import { staggerDelay } from '@/components/motion/Stagger';
import { formatInr } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { openScreen } from '@/navigation/openScreen';
import type { RouteName } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

import type { DashboardSummary } from './dashboardSummary';

interface AttentionGridProps {
  summary: DashboardSummary;
  maxColumns: number;
  enterIndex: number;
}

interface Tile {
  /**
   * Also the last part of the label's translation key and of the testID, so renaming a key means
   * changing both.
   */
  key: 'approvals' | 'low' | 'expiring' | 'expired';
  /**
   * Decides between warning and all-clear looks and triggers the flash; shown is the same value as
   * text, either a plain count or rupees.
   */
  figure: number;
  shown: string;
  /** What follows the figure. */
  rest: string;
  icon: string;
  tone: 'warning' | 'error';
  route: RouteName;
}

const NARROWEST_TILE = 144;

/** The problems in the branch's stock that need somebody's attention. */
export function AttentionGrid({ summary, maxColumns, enterIndex }: AttentionGridProps) {
  const t = useT();
  const { can } = useAuth();
  const { pendingApprovals, lowStock, stock } = summary;
  const mayView = can('inventory.view');
  const atMrp = t('home.attention.atMrp');
  // A summary without stock gives zeros here, which leaves out both expiry tiles further down.
  const { nearExpiryAtMrp = 0, expiredAtMrp = 0 } = stock ?? {};

  // The approvals tile is there even at 0, so the grid has at least one tile.
  const counted: Tile[] = [
    {
      key: 'approvals',
      figure: pendingApprovals,
      shown: String(pendingApprovals),
      rest: t('home.attention.approvalsRest'),
      icon: 'scale-balance',
      tone: 'warning',
      route: 'Adjustments',
    },
  ];
  // The loose comparison skips null and undefined but lets 0 through: a known zero gets a green
  // tile, an unknown figure gets none.
  if (lowStock != null) {
    counted.push({
      key: 'low',
      figure: lowStock,
      shown: String(lowStock),
      rest: t('home.attention.lowRest', { count: lowStock }),
      icon: 'arrow-down-bold-box-outline',
      tone: 'warning',
      route: 'LowStock',
    });
  }
  const valued: Tile[] = [
    {
      key: 'expiring',
      figure: nearExpiryAtMrp,
      shown: formatInr(nearExpiryAtMrp),
      rest: atMrp,
      icon: 'calendar-alert',
      tone: 'warning',
      route: 'ExpiringStock',
    },
    {
      key: 'expired',
      figure: expiredAtMrp,
      shown: formatInr(expiredAtMrp),
      rest: atMrp,
      icon: 'clock-alert',
      tone: 'error',
      route: 'ExpiringStock',
    },
  ];
  // Count tiles stay at zero, value tiles don't. With 3 approvals, 0 low, 1,200 near expiry and 0
  // expired the tiles are approvals, low and expiring.
  const tiles = [...counted, ...valued.filter(({ figure }) => figure > 0)];
  // The value tiles left are above zero, so this holds only when there are none of them and the
  // counts are 0.
  const isAllClear = tiles.every(({ figure }) => figure === 0);

  // The column limit follows the number of tiles but doesn't go below two unless maxColumns does:
  // with a maxColumns of 4, three tiles get 3 columns and a single tile gets 2, so it isn't
  // stretched across the whole row.
  return (
    <FadeInView delay={staggerDelay(enterIndex)} style={styles.section}>
      <SectionHeader title={t('home.attention.title')} />
      {isAllClear && <InlineBanner tone="success" message={t('home.attention.allClear')} />}
      <ResponsiveGrid
        minItemWidth={NARROWEST_TILE}
        maxColumns={Math.min(maxColumns, Math.max(2, tiles.length))}
      >
        {tiles.map(({ key, figure, shown, rest, icon, tone, route }) => (
          <KpiCard
            key={key}
            label={t(`home.attention.${key}`)}
            labelLines={2}
            format="node"
            value={
              <Text variant="bodyMedium">
                <Text variant="titleLarge" style={styles.figure}>
                  {shown}
                </Text>
                {rest}
              </Text>
            }
            icon={figure > 0 ? icon : 'check-circle-outline'}
            tone={figure > 0 ? tone : 'success'}
            caption={figure > 0 && !mayView ? t('home.attention.askCaption') : undefined}
            flashKey={figure}
            onPress={mayView ? () => openScreen(route) : undefined}
            testID={`home-attention-${key}`}
          />
        ))}
      </ResponsiveGrid>
    </FadeInView>
  );
}

const styles = StyleSheet.create({
  section: { gap: spacing.md },
  figure: { fontWeight: '700', fontVariant: ['tabular-nums'] },
});
