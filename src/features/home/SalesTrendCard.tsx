/*
 * Charts the branch's net sales over a period picked with chips. The caller loads the days and
 * passes them with their query status; this card only cuts them to the chosen period, so switching
 * chips needs no new request. One derived view feeds the bars, figures, table and spoken summary,
 * which keeps them consistent. The query status and the number of bars with sales together decide
 * between chart, empty text, loading and error.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { BarChart } from '@/charts/BarChart';
import { ChartCard } from '@/charts/ChartCard';
import { DeltaChip } from '@/components/display/DeltaChip';
import { Text } from '@/components/display/Text';
import { useResponsive } from '@/components/layout/useResponsive';
import { FilterChips } from '@/components/lists/FilterChips';
import { SectionHeader } from '@/components/lists/SectionHeader';
import type { OptionalQuery } from '@/data/useOptionalQuery';
import type { SalesSummaryDay } from '@/features/reports/sales/salesDay';
import { formatInr } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { hasScreen, openScreen } from '@/navigation/openScreen';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { isWeekly, PERIODS, trendSummary, trendView, USUAL_PERIOD, type TrendPeriod } from './salesTrend';

interface SalesTrendCardProps {
  /**
   * Comes from the caller's query. It outranks the days: an error shows as an error even if a view
   * could be computed.
   */
  status: OptionalQuery<unknown>['status'];
  /** Up to today, once they are loaded. */
  days: SalesSummaryDay[] | undefined;
  onRetry: () => Promise<void>;
  enterIndex: number;
}

/** From this text size on the chips need a line of their own. */
const LARGE_TEXT = 1.3;

/** The branch's net sales of the last week, month or quarter. */
export function SalesTrendCard({ status, days, onRetry, enterIndex }: SalesTrendCardProps) {
  const t = useT();
  const { sizeClass, fontScale } = useResponsive();
  const [period, setPeriod] = useState(USUAL_PERIOD);
  // Removes the heading and chips along with the chart, so no section without content is left. The
  // hooks above have already run, as React requires.
  if (status === 'unavailable') return null;

  // Stays undefined until the days arrive; the figures, table and chart below are each left out
  // while it is.
  const view = days && trendView(t, days, period);
  const isLone = view?.nonZero === 1;
  // A trend needs at least two bars with sales. With none the card says there were no sales, with
  // one it uses the wording for a lone day or week, and from two on it draws the chart. This
  // result counts only once the query itself is ready.
  const loaded = !view ? 'loading' : view.nonZero >= 2 ? 'ready' : 'empty';
  // Becomes part of a text key: a single week with sales leads to 'home.trend.emptyOneWeek' and
  // 'home.trend.emptyOneWeekBody'.
  const span = isWeekly(period) ? 'Week' : 'Day';
  const chips = (
    <FilterChips
      options={PERIODS.map((value) => ({ value, label: t('home.trend.period', { count: value }) }))}
      value={period}
      onChange={setPeriod}
      accessibilityLabel={t('home.trend.periodA11y')}
      testID="home-trend-period"
    />
  );
  // The chips sit beside the heading only when both conditions hold. At a font scale of exactly
  // 1.3 they still do; at 1.4, or in any compact window, they move to a line below.
  const hasRoom = sizeClass !== 'compact' && fontScale <= LARGE_TEXT;

  return (
    <View style={styles.section}>
      <SectionHeader title={t('home.trend.section')} right={hasRoom ? chips : undefined} />
      {!hasRoom && chips}
      <ChartCard
        title={t('home.trend.title')}
        subtitle={isWeekly(period) ? t('home.trend.subtitleWeeks') : t('home.trend.subtitleDays', { period })}
        headerAction={
          hasScreen('Reports')
            ? { label: t('home.trend.seeReport'), onPress: () => openScreen('Reports', { tab: 'sales' }) }
            : undefined
        }
        status={status === 'error' ? 'error' : status === 'ready' ? loaded : 'loading'}
        empty={{
          icon: 'chart-bar',
          title: t(isLone ? `home.trend.emptyOne${span}` : 'home.trend.emptyNone', { period }),
          body: t(isLone ? `home.trend.emptyOne${span}Body` : 'home.trend.emptyNoneBody'),
        }}
        onRetry={onRetry}
        height={sizeClass === 'compact' ? 176 : 200}
        summary={view && <TrendFigures view={view} period={period} />}
        accessibilitySummary={view && trendSummary(t, view, period)}
        table={view?.table}
        enterIndex={enterIndex}
        testID="home-trend"
      >
        {view && (
          <BarChart
            data={view.bars}
            valueType="inr"
            height={sizeClass === 'compact' ? 176 : 200}
            average={view.average}
          />
        )}
      </ChartCard>
    </View>
  );
}

function TrendFigures({ view, period }: { view: ReturnType<typeof trendView>; period: TrendPeriod }) {
  const t = useT();
  // A null delta means there is no comparison to show, so the whole line about the last full days
  // is left out. A delta of 0 is still shown.
  const { total, dailyAverage, fullDays, bestDayText, delta } = view;
  return (
    <View style={styles.figures}>
      <View style={styles.stats}>
        <MiniStat label={t('home.trend.total')} value={formatInr(total)} />
        <MiniStat label={t('home.trend.dailyAverage', { days: fullDays })} value={formatInr(dailyAverage)} />
        <MiniStat label={t('home.trend.bestDay')} value={bestDayText} />
      </View>
      {delta !== null && (
        <View style={styles.change}>
          <Text variant="bodyMedium">{t('home.trend.lastFullDays', { period })}</Text>
          <DeltaChip value={delta} label={t('home.trend.vsBefore', { period })} />
        </View>
      )}
    </View>
  );
}

/**
 * One labelled figure. The wrapper is a single accessible element whose label joins name and
 * value, so a screen reader speaks them together.
 */
function MiniStat({ label, value }: { label: string; value: string }) {
  const { colors } = useAppTheme();
  // The minimum width grows with the text but stops at double size: a scale of 1.5 gives 168,
  // while 3 gives 224, the same as 2. Without the cap, very large text would force the figures
  // ever wider.
  const { fontScale } = useResponsive();
  return (
    <View accessible aria-label={`${label}, ${value}`} style={{ minWidth: 112 * Math.min(fontScale, 2) }}>
      <Text variant="labelMedium" style={{ color: colors.onSurfaceVariant }}>
        {label}
      </Text>
      <Text variant="titleMedium" style={styles.value}>
        {value}
      </Text>
    </View>
  );
}

/**
 * Digits of equal width keep the figures from shifting sideways as the values change with the
 * period.
 */
const styles = StyleSheet.create({
  section: { gap: spacing.md },
  figures: { gap: spacing.md },
  stats: { flexDirection: 'row', flexWrap: 'wrap', columnGap: spacing.xl, rowGap: spacing.sm },
  change: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm },
  value: { fontVariant: ['tabular-nums'] },
});
