import { ChartCard } from '@/charts/ChartCard';
import { AreaChart } from '@/charts/LineChart';
import { shortDate } from '@/format/dates';
import { formatInr } from '@/format/money';
import type { Language } from '@/i18n/languages';
import { useLanguage } from '@/i18n/useLanguage';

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
  const { language } = useLanguage();
  const points = balanceHistory(lines, language);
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
      testID="account-chart"
    >
      <AreaChart points={points} valueType="inr" height={160} />
    </ChartCard>
  );
}

/** The balance at the end of each day on which something was booked. */
function balanceHistory(lines: readonly StatementEntry[], language: Language) {
  const days = new Map<string, number>();
  for (const { date, balance } of lines) days.set(date, balance);
  return [...days]
    .map(([x, y]) => ({ x, y, label: shortDate(x, language) }))
    .filter(({ label }) => label !== '');
}
