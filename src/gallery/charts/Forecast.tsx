/*
 * Builds three weeks of invented sales once, when the module loads, and draws them as one line
 * whose later part is a forecast with a band around it. Rendering only applies the scale and the
 * labels.
 */
import { ChartCard } from '@/charts/ChartCard';
import { LineChart } from '@/charts/LineChart';
import { addDays, formatDayLabel } from '@/format/dates';

import { SampleChip } from './SampleChip';

/**
 * With 21 days the series ends on 22 October, and index 14, the first expected day, is 16 October.
 */
const FIRST_DAY = '2026-10-02';
const DAYS = 21;
/** The first day that is only expected. */
const FORECAST_FROM = 14;
/**
 * Factors by position from FIRST_DAY, not by weekday number; the remainder repeats them every
 * seven days.
 */
const WEEK_PATTERN = [1, 0.8, 0.9, 1.1, 1.2, 1.4, 0.7];

const SALES = Array.from({ length: DAYS }, (_, day) => {
  const usual = Math.round(4200 * (WEEK_PATTERN[day % WEEK_PATTERN.length] ?? 1));
  const date = addDays(FIRST_DAY, day);
  // Shifts a past day by -300 to 299 in a fixed way: day 5 is 5880 + 85 - 300 = 5665. It has no
  // low or high.
  if (day < FORECAST_FROM) return { date, sales: usual + ((day * 137) % 600) - 300 };
  // The range widens by 120 a day, from 500 on day 14 to 1220 on day 20, where 2940 lies between
  // 1720 and 4160.
  const spread = 500 + (day - FORECAST_FROM) * 120;
  return { date, sales: usual, low: usual - spread, high: usual + spread };
});

/**
 * Past days keep low and high undefined; multiplying them without the check would give NaN.
 */
export function Forecast({ scale }: { scale: number }) {
  return (
    <ChartCard
      title="Forecast with its range"
      subtitle="Actual days solid, forecast dashed, likely range shaded"
      right={<SampleChip />}
    >
      <LineChart
        valueType="inr"
        area={false}
        band
        dashedFrom={FORECAST_FROM}
        points={SALES.map(({ date, sales, low, high }) => ({
          x: date,
          y: sales * scale,
          low: low && low * scale,
          high: high && high * scale,
          label: formatDayLabel(date),
        }))}
      />
    </ChartCard>
  );
}
