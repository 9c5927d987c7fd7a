import { ChartCard } from '@/charts/ChartCard';
import { AreaChart } from '@/charts/LineChart';
import { formatInr } from '@/format/money';

import { balanceHistory } from './balanceHistoryTexts';
import type { StatementEntry } from './statement';

/** An amount and its day, in words. */
interface BalanceOn {
  balance: string;
  date: string;
}

interface BalanceChartProps {
  lines: readonly StatementEntry[];
  title: string;
  summaryOf: (first: BalanceOn, last: BalanceOn) => string;
  /** Where the screen reader needs other words. */
  spokenOf?: (first: BalanceOn, last: BalanceOn) => string;
}

/** How an account's balance ran over time; nothing before its second day. */
export function BalanceChart({ lines, title, summaryOf, spokenOf = summaryOf }: BalanceChartProps) {
  const points = balanceHistory(lines);
  const days = points.map(({ y, label }) => ({ balance: formatInr(y), date: label }));
  const [first] = days;
  const last = days.at(-1);
  if (!first || !last || days.length < 2) return null;

  return (
    <ChartCard
      title={title}
      icon="chart-line"
      summary={summaryOf(first, last)}
      accessibilitySummary={spokenOf(first, last)}
      table={days.map(({ balance, date }) => ({ label: date, value: balance }))}
      testID="balance-chart"
    >
      <AreaChart points={points} valueType="inr" height={160} />
    </ChartCard>
  );
}
