/*
 * Shows the branch's stock at cost and at MRP, then splits the MRP value into good, expiring and
 * expired parts as a bar with a legend. The figures come ready from the caller; only the good part
 * and the labels are worked out here. With no value at either price an empty state takes their
 * place. The note on batches without a cost is independent of that choice and can appear under
 * either.
 */
import { StyleSheet, View } from 'react-native';

import { ChartLegend } from '@/charts/ChartLegend';
import { StackedBar } from '@/charts/StackedBar';
import { AppCard } from '@/components/cards/AppCard';
import { MoneyText } from '@/components/display/MoneyText';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { EmptyState } from '@/components/states/EmptyState';
import { formatInr } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { StockValue } from './dashboardSummary';

/**
 * Below this width for each of the two figures, the grid is meant to stack them rather than
 * squeeze the amounts.
 */
const NARROWEST_FIGURE = 160;

/** What the branch's stock is worth, and how much of it is running out of time. */
export function StockValueCard({ stock, enterIndex }: { stock: StockValue; enterIndex: number }) {
  const t = useT();
  const { atCost, atMrp, nearExpiryAtMrp, expiredAtMrp, uncostedBatches } = stock;
  // The good part is what remains after the other two: with 1000 at MRP, 100 near expiry and 50
  // expired, it is 850. This takes the two amounts as separate, with no stock counted in both, and
  // makes the three add up to the MRP value.
  const parts = [
    { key: 'good', value: atMrp - nearExpiryAtMrp - expiredAtMrp, color: 'success' },
    { key: 'expiring', value: nearExpiryAtMrp, color: 'warning' },
    { key: 'expired', value: expiredAtMrp, color: 'error' },
  ] as const;
  // Amounts are compared in whole paise, so a part that would read as zero gets no segment or
  // legend entry. 0.004 rounds to 0 and is dropped, while 0.01 gives 1 and stays. This also
  // removes tiny remainders left by subtracting decimals.
  const segments = parts
    .filter(({ value }) => Math.round(value * 100) > 0)
    .map((part) => ({ ...part, label: t(`home.stock.${part.key}`) }));
  // Puts the bar into words for screen readers, from the same filtered segments that are drawn.
  const list = segments.map(({ label, value }) => `${label} ${formatInr(value)}`).join('; ');

  return (
    <AppCard
      title={t('home.stock.title')}
      subtitle={t('home.stock.subtitle')}
      icon="package-variant-closed"
      enterIndex={enterIndex}
      testID="home-stock"
    >
      {atMrp > 0 || atCost > 0 ? (
        <>
          <ResponsiveGrid minItemWidth={NARROWEST_FIGURE} maxColumns={2}>
            <Figure label={t('home.stock.atCost')} amount={atCost} />
            <Figure label={t('home.stock.atMrp')} amount={atMrp} />
          </ResponsiveGrid>
          {segments.length > 0 && (
            <View style={styles.parts}>
              <StackedBar
                segments={segments}
                valueType="inr"
                accessibilityLabel={t('home.stock.spoken', { list })}
              />
              <ChartLegend items={segments} format="inr" />
            </View>
          )}
        </>
      ) : (
        <EmptyState
          compact
          icon="package-variant-closed"
          title={t('home.stock.emptyTitle')}
          body={t('home.stock.emptyBody')}
        />
      )}
      {uncostedBatches > 0 && (
        <InfoNote compact>{t('home.stock.uncosted', { count: uncostedBatches })}</InfoNote>
      )}
    </AppCard>
  );
}

/**
 * Label and amount are announced as one phrase, with the amount written out by the same formatter
 * as elsewhere on the card.
 */
function Figure({ label, amount }: { label: string; amount: number }) {
  const { colors } = useAppTheme();
  return (
    <View accessible aria-label={`${label}, ${formatInr(amount)}`}>
      <Text variant="labelMedium" style={{ color: colors.onSurfaceVariant }}>
        {label}
      </Text>
      <MoneyText fit variant="headlineSmall" amount={amount} />
    </View>
  );
}

const styles = StyleSheet.create({
  parts: { gap: spacing.md },
});
