/*
 * Draws the numbers of staff accounts by state, both as a full overview with a chart and as a
 * summary above the list. Both get their labels, icons and tones from one hook, so a state reads
 * the same in tiles, strip and chart. The overview counts the users itself, whereas the summary is
 * handed its counts. The layout follows the room there is: a donut or a bar in the chart card,
 * tiles or a single card in the summary.
 */
import { StyleSheet, View } from 'react-native';

import { ChartCard } from '@/charts/ChartCard';
import { ChartLegend } from '@/charts/ChartLegend';
import { DonutChart } from '@/charts/DonutChart';
import { StackedBar } from '@/charts/StackedBar';
import { AppCard } from '@/components/cards/AppCard';
import { KpiCard } from '@/components/cards/KpiCard';
import { IconBadge } from '@/components/display/IconBadge';
import { Text } from '@/components/display/Text';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { useLayoutWidth } from '@/components/layout/useMeasured';
import { useResponsive } from '@/components/layout/useResponsive';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { teamCounts, type StaffUser, type TeamCounts } from './staffUser';

/**
 * The order here is the order of the tiles, of the strip and of the chart's segments. Each key
 * must be a field of TeamCounts and also have a label among the list's filters.
 */
const GROUPS = [
  { key: 'active', icon: 'account-check-outline', color: 'success' },
  { key: 'attention', icon: 'account-alert-outline', color: 'warning' },
  { key: 'deactivated', icon: 'account-off-outline', color: 'chartOther' },
] as const;

/**
 * Joins each group's fixed look with its count, label and tone. It is a hook because it reads the
 * language, so it has to be called unconditionally while rendering.
 */
function useTeamFigures(counts: TeamCounts) {
  const t = useT();
  return GROUPS.map(({ key, ...look }) => {
    const value = counts[key];
    // Attention warns only when there is somebody to attend to: 0 gives neutral, 2 gives warning.
    // The other two tones don't depend on the count.
    const tones = { active: 'success', attention: value > 0 ? 'warning' : 'neutral', deactivated: 'neutral' };
    // The cast only satisfies the type of the tone; at run time it may just as well be warning or
    // neutral.
    return { ...look, key, value, label: t(`users.list.filters.${key}`), tone: tones[key] as 'success' };
  });
}

/** The state of all accounts, shown beside the list while nobody is selected. */
export function TeamOverview({ users }: { users: readonly StaffUser[] }) {
  const t = useT();
  const { chart } = useAppTheme().app;
  const counts = teamCounts(users);
  // Empty groups are left out of the chart and its legend, while the tiles still show them. Counts
  // of 5, 0 and 1 give two segments but three tiles.
  const segments = useTeamFigures(counts).filter(({ value }) => value > 0);
  const { total, active, attention, deactivated } = counts;
  // The counts as a sentence, used both as the visible summary and as what a screen reader says
  // for the chart. It names the empty groups too.
  const summary = t('users.list.overview.summary', { count: total, active, attention, deactivated });

  return (
    <ScreenContainer maxWidth="content" testID="users-overview">
      <SectionHeader title={t('users.list.overview.title')} subtitle={t('users.list.overview.subtitle')} />
      <SummaryTiles counts={counts} />
      {total > 0 && (
        <ChartCard
          title={t('users.list.overview.chartTitle')}
          subtitle={t('users.list.overview.chartSubtitle')}
          summary={summary}
          accessibilitySummary={summary}
          legend={<ChartLegend items={segments} format="count" />}
        >
          {({ cardWidth }) =>
            cardWidth >= chart.donutMinWidth ? (
              <DonutChart
                segments={segments}
                valueType="count"
                centerLabel={t('users.list.overview.center')}
                centerValue={String(total)}
              />
            ) : (
              <StackedBar segments={segments} valueType="count" />
            )
          }
        </ChartCard>
      )}
    </ScreenContainer>
  );
}

/** The numbers of accounts by their state, above the list. */
export function TeamSummary({ counts }: { counts: TeamCounts }) {
  // The strip is for compact screens only; wider ones get the same tiles as the overview.
  const { sizeClass } = useResponsive();
  return sizeClass === 'compact' ? <TeamStrip counts={counts} /> : <SummaryTiles counts={counts} />;
}

function SummaryTiles({ counts }: { counts: TeamCounts }) {
  return (
    <ResponsiveGrid minItemWidth={104} maxColumns={3}>
      {useTeamFigures(counts).map(({ key, label, value, icon, tone }) => (
        <KpiCard
          key={key}
          label={label}
          labelLines={2}
          value={value}
          format="count"
          icon={icon}
          tone={tone}
        />
      ))}
    </ResponsiveGrid>
  );
}

/** What a label needs, at normal text size. */
const CELL_WIDTH = 92;

/** The numbers of accounts on a phone: one card, its figures side by side as long as their labels have room. */
function TeamStrip({ counts }: { counts: TeamCounts }) {
  const { colors } = useAppTheme();
  // Labels grow with the text size set on the device, so the width alone can't decide whether the
  // figures fit side by side.
  const { fontScale } = useResponsive();
  const [width, measureWidth] = useLayoutWidth();
  // Each figure gets a third of the card, less its spacing. At a font scale of 1.5 a label needs
  // 92 × 1.5 = 138, so the card must be at least 3 × (138 + spacing.lg) wide. A scale below 1
  // counts as 1, so small text doesn't narrow the cells. If the room is lacking, the figures
  // become lines one below the other.
  const isWide = width / GROUPS.length - spacing.lg >= CELL_WIDTH * Math.max(1, fontScale);

  return (
    <AppCard padding="none" testID="users-summary">
      <View onLayout={measureWidth} style={isWide && styles.sideBySide}>
        {useTeamFigures(counts).map(({ key, label, value, icon, tone }, index) => (
          <View
            key={key}
            accessible
            aria-label={`${label}, ${value}`}
            style={[
              isWide ? styles.cell : styles.line,
              { borderColor: colors.hairline },
              index > 0 && (isWide ? styles.afterCell : styles.afterLine),
            ]}
          >
            <IconBadge icon={icon} status={tone} size={32} />
            {isWide && <Figure value={value} />}
            <Text
              variant="bodyMedium"
              numberOfLines={2}
              style={[{ color: colors.onSurfaceVariant }, isWide ? styles.centred : styles.filling]}
            >
              {label}
            </Text>
            {!isWide && <Figure value={value} />}
          </View>
        ))}
      </View>
    </AppCard>
  );
}

/**
 * Stands above the label in a cell and after it in a line, which is why the strip places it in two
 * spots. Tabular digits keep the numbers equally wide.
 */
function Figure({ value }: { value: number }) {
  return (
    <Text variant="titleLarge" style={styles.figure}>
      {value}
    </Text>
  );
}

/**
 * The cell styles belong to the side-by-side layout and the line styles to the stacked one. The
 * dividers are separate, because the first figure has none.
 */
const styles = StyleSheet.create({
  sideBySide: { flexDirection: 'row' },
  cell: { flex: 1, alignItems: 'center', gap: spacing.xs, padding: spacing.sm, paddingVertical: spacing.md },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 56,
    paddingHorizontal: spacing.lg,
  },
  afterCell: { borderLeftWidth: 1 },
  afterLine: { borderTopWidth: 1 },
  centred: { textAlign: 'center' },
  filling: { flex: 1 },
  figure: { fontVariant: ['tabular-nums'] },
});
