/*
 * Shows today's net sales in large type, with the count of bills, a comparison with earlier days
 * and a small line chart. The sales are enough to draw the card; what rests on `days` is added
 * once they are known and hold something worth showing. The same pieces are also put together as
 * one spoken text, so a line added to the card has to be added there too.
 */
import { View } from 'react-native';

import { toFigure } from '@/charts/drawing/figures';
import { Sparkline } from '@/charts/Sparkline';
import { AppCard } from '@/components/cards/AppCard';
import { FlashOverlay } from '@/components/display/FlashOverlay';
import { MoneyText } from '@/components/display/MoneyText';
import { Text } from '@/components/display/Text';
import type { SalesSummaryDay } from '@/features/reports/sales/salesDay';
import { formatInr } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { radius } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { salesSummary, spokenSalesSummary } from './salesTexts';
import type { TodaysSales } from '../dashboard/dashboardSummary';
import { referenceFigures } from '../trend/salesTrend';

interface HeroCardProps {
  sales: TodaysSales;
  /** The days up to today; undefined while they aren't known. */
  days: SalesSummaryDay[] | undefined;
}

/**
 * Counts today as well, since `days` runs up to it.
 */
const SPARKLINE_DAYS = 7;
const SPARKLINE_HEIGHT = 40;

/** What the branch has sold today, beside what it usually sells. */
export function HeroCard({ sales, days }: HeroCardProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { invoices, netSales } = sales;
  // Both must be zero. A day with no bills but a refund of an earlier sale has negative net sales,
  // and so isn't called quiet.
  const isQuiet = invoices === 0 && toFigure(netSales) === 0;
  // Stays empty while `days` is undefined, and also when `referenceFigures` has nothing to give.
  const usual = days && referenceFigures(days);
  // One figure other than zero is enough to show both: yesterday at 0 and an average of 100 still
  // make a comparison. With both at zero this is false, and the line is left out on screen and in
  // speech.
  const reference = usual &&
    (usual.yesterday !== 0 || usual.average !== 0) && {
      yesterday: formatInr(usual.yesterday),
      average: formatInr(usual.average),
    };
  const lastDays = (days ?? []).slice(-SPARKLINE_DAYS).map((day) => toFigure(day.netSales));
  // At least two days need sales before a line is drawn; six zeros and a 900 give none. The zeros
  // are left out of this count only and stay in `lastDays`, so a day without sales keeps its place
  // in the line.
  const hasSparkline = lastDays.filter((value) => value !== 0).length >= 2;

  // Follows the conditions of the visible texts, so nothing is read out that isn't shown. Entries
  // that don't apply are filtered out before joining.
  const spoken = [
    t('home.hero.spokenNet', { amount: formatInr(netSales) }),
    `${spokenSalesSummary(sales)}.`,
    isQuiet && t('home.hero.quiet'),
    reference && t('home.hero.spokenReference', reference),
  ];
  const quiet = { color: colors.onHeroVariant };
  // `accessible` makes the whole card one element for screen readers, which then read the label
  // instead of the single texts. What `spoken` leaves out is therefore not heard.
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
          {salesSummary(sales)}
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
