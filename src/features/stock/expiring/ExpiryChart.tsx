import { BarChart } from '@/charts/BarChart';
import { barTitle, type BarDatum } from '@/charts/bars/bar';
import { ChartCard } from '@/charts/ChartCard';
import { bucketByMonth } from '@/charts/dates/bucketByMonth';
import { todayIst } from '@/format/dates';
import { useNow } from '@/format/useNow';
import type { Translate } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';

import type { ExpiringStockRow } from './expiringStock';
import { batchWord, monthTitle } from './expiringTexts';

interface ExpiryChartProps {
  rows: readonly ExpiringStockRow[];
  title: string;
  subtitle: string;
  onPress?: () => void;
  testID?: string;
}

const HEIGHT = 160;

/** A chart of how many batches expire in each month. Months without any are left out. */
export function ExpiryChart({ rows, onPress, ...card }: ExpiryChartProps) {
  const t = useT();
  const data = expiryBars(t, rows, todayIst(useNow())).filter(({ value }) => value > 0);
  // One bar alone would say nothing.
  if (data.length < 2) return null;

  const count = data.reduce((sum, { value }) => sum + value, 0);
  const expired = data.find(({ key }) => key === 'expired')?.value;
  return (
    <ChartCard
      {...card}
      onPress={onPress}
      accessibilityHint={onPress && t('stock.chart.opensExpiring')}
      summary={t(expired ? 'stock.chart.summary' : 'stock.chart.summaryNoneExpired', { count, expired })}
      accessibilitySummary={data.map((bar) => `${barTitle(bar)}: ${bar.words}`).join('. ')}
      // A card that is a button has none inside; the list behind it shows the figures.
      table={onPress ? [] : data.map((bar) => ({ key: bar.key, label: barTitle(bar), value: bar.words }))}
    >
      <BarChart data={data} height={HEIGHT} valueType="count" formatValue={batchWord} />
    </ChartCard>
  );
}

/** How many months have a bar of their own. */
const MONTHS = 4;

/** A bar with what is said of it. */
interface ExpiryBar extends BarDatum {
  value: number;
  words: string;
}

/**
 * The bars of the chart: batches that have expired, those of each coming month, and later ones. Each batch
 * counts once.
 */
export function expiryBars(t: Translate, rows: readonly ExpiringStockRow[], today: string): ExpiryBar[] {
  const { expired, months, later } = bucketByMonth(rows, today, MONTHS);
  const bars: Omit<ExpiryBar, 'words'>[] = [
    { key: 'expired', label: t('stock.chart.expired'), value: expired, color: 'error' },
    ...months.map(({ key, label, count }) => ({ key, label, title: monthTitle(key), value: count })),
    { key: 'later', label: t('stock.chart.later'), value: later },
  ];
  return bars.map((bar) => ({ ...bar, words: batchWord(bar.value) }));
}
