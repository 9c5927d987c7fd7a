/*
 * Draws today's net sales in the hero card and the figures behind them in a grid of tiles. The
 * hero works from today's sales alone and adds a comparison and a sparkline once the earlier days
 * are known and hold enough to show. The visible and spoken summaries share summaryParts, so they
 * mention the same facts and differ only in separator and wording of the returns.
 */
import { View } from 'react-native';

import { toFigure } from '@/charts/drawing/figures';
import { Sparkline } from '@/charts/Sparkline';
import { AppCard } from '@/components/cards/AppCard';
import { KpiCard } from '@/components/cards/KpiCard';
import { FlashOverlay } from '@/components/display/FlashOverlay';
import { MoneyText } from '@/components/display/MoneyText';
import { Text } from '@/components/display/Text';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { FadeInView } from '@/components/motion/FadeInView';
import { staggerDelay } from '@/components/motion/Stagger';
import type { SalesSummaryDay } from '@/features/reports/sales/salesDay';
import { formatInr } from '@/format/money';
import type { Translate } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { radius } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { averageBill, type TodaysSales } from './dashboardSummary';
import { referenceFigures } from './salesTrend';

interface HeroCardProps {
  sales: TodaysSales;
  /** The days up to today; undefined while they aren't known. */
  days: SalesSummaryDay[] | undefined;
}

const SPARKLINE_DAYS = 7;
const SPARKLINE_HEIGHT = 40;

/** What the branch has sold today, beside what it usually sells. */
export function HeroCard({ sales, days }: HeroCardProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { invoices, netSales } = sales;
  // Both must be zero: a day without bills whose net sales have still moved, for instance through
  // a refund, isn't called quiet.
  const isQuiet = invoices === 0 && toFigure(netSales) === 0;
  const usual = days && referenceFigures(days);
  // Undefined while the days are unknown and false when both figures are 0, so the line is left
  // out in either case. If yesterday was 0 but the average is 500, it is shown with both.
  const reference = usual &&
    (usual.yesterday !== 0 || usual.average !== 0) && {
      yesterday: formatInr(usual.yesterday),
      average: formatInr(usual.average),
    };
  // A negative slice start takes the end of the list: of ten days the last seven remain, and a
  // shorter list stays whole.
  const lastDays = (days ?? []).slice(-SPARKLINE_DAYS).map((day) => toFigure(day.netSales));
  // One day with sales among zeros would draw just a spike, so at least two days must differ from
  // zero: 0, 0, 300, 0 gives no sparkline, 0, 200, 300, 0 does.
  const hasSparkline = lastDays.filter((value) => value !== 0).length >= 2;

  // The outer View is a single accessible element, so a screen reader reads this text instead of
  // the texts inside. Whatever is shown in the card conditionally has to be added here too; the
  // false and undefined entries are filtered out before joining.
  const spoken = [
    t('home.hero.spokenNet', { amount: formatInr(netSales) }),
    `${spokenSalesSummary(t, sales)}.`,
    isQuiet && t('home.hero.quiet'),
    reference && t('home.hero.spokenReference', reference),
  ];
  const quiet = { color: colors.onHeroVariant };
  return (
    <View accessible aria-label={spoken.filter(Boolean).join(' ')} testID="home-hero">
      <AppCard
        variant="hero"
        motif
        enterIndex={0}
        heroTop={
          <>
            <Text variant="titleMedium" style={quiet}>
              {t('home.hero.netSalesToday')}
            </Text>
            <MoneyText
              fit
              symbolScale
              size="display"
              amount={netSales}
              tone="onHero"
              testID="home-net-sales"
            />
          </>
        }
      >
        <Text variant="bodyLarge" style={{ color: colors.onHero }} testID="home-bills">
          {salesSummary(t, sales)}
        </Text>
        {isQuiet && (
          <Text variant="bodyMedium" style={quiet}>
            {t('home.hero.quiet')}
          </Text>
        )}
        {reference && (
          <Text variant="bodyMedium" textBreakStrategy="balanced" style={quiet}>
            {t('home.hero.reference', reference)}
          </Text>
        )}
        {hasSparkline && (
          <View>
            <Sparkline values={lastDays} height={SPARKLINE_HEIGHT} color={colors.accent} entrance="fade" />
            <Text variant="labelMedium" style={quiet}>
              {t('home.hero.sparkCaption')}
            </Text>
          </View>
        )}
      </AppCard>
      <FlashOverlay onHero flashKey={netSales} radius={radius.hero} />
    </View>
  );
}

/** The day's bills, cancellations and returns, as shown and as read out. */
export function salesSummary(t: Translate, sales: TodaysSales): string {
  // With 12 bills, no cancellation and 2 returns this joins two parts, the bills and the returns
  // with their refunded amount.
  return summaryParts(t, sales, 'returns').join(' · ');
}

export function spokenSalesSummary(t: Translate, sales: TodaysSales): string {
  return summaryParts(t, sales, 'returnsOf').join(', ');
}

/**
 * The returned argument names the translation key for the returns, since the spoken sentence is
 * worded differently from the shown one. The bills are listed even at 0; cancellations and returns
 * only when there are some.
 */
function summaryParts(
  t: Translate,
  { invoices, cancelled, returns, refunds }: TodaysSales,
  returned: 'returns' | 'returnsOf',
) {
  return [
    t('home.summary.invoices', { count: invoices }),
    cancelled !== 0 && t('home.summary.cancelled', { count: cancelled }),
    returns !== 0 && t(`home.summary.${returned}`, { count: returns, amount: formatInr(refunds) }),
  ].filter(Boolean);
}

interface StatGridProps {
  sales: TodaysSales;
  maxColumns: number;
  enterIndex: number;
}

const NARROWEST_TILE = 132;

/** The figures behind today's net sales. */
export function StatGrid({ sales, maxColumns, enterIndex }: StatGridProps) {
  const t = useT();
  const { creditSales, refunds, returns } = sales;
  // Apart from key, each entry is spread onto KpiCard, so its field names must match that card's
  // props. The key is taken out first because it also builds the label's translation key and the
  // testID, and the const assertion keeps it a literal type for that.
  const figures = [
    { key: 'gross', icon: 'cash-multiple', value: sales.sales, caption: t('home.stats.grossCaption') },
    {
      key: 'averageBill',
      icon: 'receipt-text-outline',
      value: averageBill(sales),
      caption: t('home.stats.averageCaption'),
    },
    { key: 'credit', icon: 'notebook-outline', value: creditSales, caption: t('home.stats.creditCaption') },
    {
      key: 'refunds',
      icon: 'cash-refund',
      value: refunds,
      caption: t('home.stats.returns', { count: returns }),
    },
  ] as const;

  // The value doubles as flashKey, so a tile's flash is tied to its own figure and not to a reload
  // as such.
  return (
    <FadeInView delay={staggerDelay(enterIndex)}>
      <ResponsiveGrid minItemWidth={NARROWEST_TILE} maxColumns={maxColumns}>
        {figures.map(({ key, ...figure }) => (
          <KpiCard
            key={key}
            {...figure}
            label={t(`home.stats.${key}`)}
            labelLines={2}
            flashKey={figure.value}
            testID={`home-${key}`}
          />
        ))}
      </ResponsiveGrid>
    </FadeInView>
  );
}
