/*
 * Follows made-up days through the trend: `liveDays` sets today's figures in place, then
 * `trendView` and `referenceFigures` are checked on the result. `days` is shared by several tests
 * and must not be changed by them.
 */
import type { SalesSummaryDay } from '@/features/reports/sales/salesDay';
import { addDays } from '@/format/dates';
import { t } from '@/i18n/translate';

import type { TodaysSales } from './dashboardSummary';
import { liveDays, longDay, referenceFigures, trendView } from './salesTrend';

/**
 * A fixed Saturday, on which the weekday labels and week titles below depend.
 */
const TODAY = '2025-03-15';

const day = (date: string, netSales: number): SalesSummaryDay => ({
  date,
  invoices: netSales > 0 ? 1 : 0,
  sales: netSales,
  refunds: 0,
  netSales,
});

/**
 * Holds just the four figures that `liveDays` reads, hence the cast.
 */
const soFar = { invoices: 2, sales: 900, refunds: 0, netSales: 900 } as TodaysSales;

/** 100 on each day of the last fortnight, 50 on each one before. */
const DAYS = Array.from({ length: 90 }, (_, ago) => day(addDays(TODAY, -ago - 1), ago < 7 ? 100 : 50));

/**
 * `DAYS` ends yesterday, so today's entry comes from filling the gap and then takes the live
 * figures.
 */
const days = liveDays(DAYS, TODAY, { date: TODAY, sales: soFar });

it('puts the live figures in the place of today', () => {
  expect(days).toHaveLength(91);
  expect([days[0]?.date, days.at(-1)]).toEqual(['2024-12-15', expect.objectContaining(soFar)]);
});

// Around midnight the summary can still belong to the day before. Its 900 then replaces the entry
// of 14 March, and today stays at 0.
it("never takes yesterday's figures for today's", () => {
  const overnight = liveDays(DAYS, TODAY, { date: '2025-03-14', sales: soFar });
  expect(overnight.at(-1)).toMatchObject({ date: TODAY, netSales: 0 });
  expect(overnight.filter(({ netSales }) => netSales === 900)).toHaveLength(1);
});

// The total is six days of 100 and today's 900, so 1500. The seven full days before today make 700
// against 350 in the seven before them, and 700 / 350 - 1 gives a delta of 1.
it('compares full days alone, and counts today in the total', () => {
  const view = trendView(t, days, 7);
  expect(view.bars.map(({ label }) => label)).toEqual(['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Today']);
  expect(view).toMatchObject({
    total: 1500,
    dailyAverage: 100,
    fullDays: 7,
    delta: 1,
    bestDay: { date: TODAY, amount: 900 },
  });
  expect(view.bars.at(-1)).toMatchObject({
    title: 'Sat 15 Mar (so far)',
    caption: '2 bills',
    highlight: true,
  });
  expect(referenceFigures(days)).toEqual({ yesterday: 100, average: 100 });
});

// The 91 days make 13 weeks of seven. The first holds 7 × 50 = 350, the last 6 × 100 + 900 = 1500.
it('draws a quarter by weeks, without a comparison', () => {
  const view = trendView(t, days, 90);
  expect(view.bars).toHaveLength(13);
  expect(view.bars[0]).toMatchObject({ label: '15 Dec', title: 'Week of 15 Dec', value: 350 });
  expect(view.bars.at(-1)).toMatchObject({ title: 'This week (so far)', value: 1500 });
  expect(view).toMatchObject({ total: 900 + 7 * 100 + 83 * 50, delta: null });
});

// The first and the last month of the year, where a month index that is off by one would show.
it.each([
  ['2027-01-01', 'Friday 1 January'],
  ['2026-12-31', 'Thursday 31 December'],
])('reads %s aloud as %s', (date, spoken) => {
  expect(longDay(date)).toBe(spoken);
});
