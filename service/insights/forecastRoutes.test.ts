/*
 * Tests forecasts first on made-up series, where the fitting method is known beforehand, and then
 * through the routes of a test pharmacy with its stored sales.
 */
import type { DemandForecast, SalesForecast } from '@/features/insights/forecasts/forecast';

import { outlookOf } from './forecastMethods';
import { SHOWCASE } from '../demo/showcase';
import { openTestPharmacy } from '../testPharmacy';

const weeks = (count: number, week: number[]) => Array.from({ length: count }, () => week).flat();

describe('the method that was closest on past weeks', () => {
  const round = Math.round;

  it('keeps the pattern of a week where there is one', () => {
    // The week before repeats exactly, so every error is 0 and low and high meet at 61. byDay
    // matters here: by weekly sums alone, a seven-day average would do about as well.
    const outlook = outlookOf(weeks(8, [5, 9, 9, 9, 9, 20, 0]), 7, { round, byDay: true });
    expect(outlook).toMatchObject({ method: 'seasonal_naive', wapePercent: 0 });
    expect(outlook.days.map(({ value }) => value)).toEqual([5, 9, 9, 9, 9, 20, 0]);
    expect(outlook.total).toEqual({ value: 61, low: 61, high: 61 });
  });

  it('expects an average rate of what sells now and then, never less than nothing', () => {
    // Clearing every third week leaves 8 sales of 10 units in 84 days. That is about 27 units in
    // 28 days, which is why the total has to lie between 20 and 35.
    const past = weeks(12, [0, 0, 0, 10, 0, 0, 0]).map((units, day) => (day % 21 === 3 ? 0 : units));
    const { isRare, total, candidates } = outlookOf(past, 28, { round });
    expect(isRare).toBe(true);
    expect(total.value).toBeGreaterThan(20);
    expect(total.value).toBeLessThan(35);
    expect(total.low).toBeGreaterThanOrEqual(0);
    expect(candidates.map(({ method }) => method)).toContain('croston_sba');
  });
});

it('forecasts what a branch sells from today on, and of what', async () => {
  const { ask, close, state } = await openTestPharmacy();
  const forecast = async (path: string, as = 'manager') =>
    (await ask('GET', `/forecasts/${path}`, { as, branch: 'kothrud' })).body;

  const sales = (await forecast('sales?days=7')) as SalesForecast;
  expect(sales).toMatchObject({
    status: 'Forecast',
    days: 7,
    history: { through: '2026-03-09', stale: false },
  });
  // Sales are known through the 9th, so the forecast starts with the 10th, the current day.
  expect(sales.points?.map(({ date }) => date)).toEqual(
    [10, 11, 12, 13, 14, 15, 16].map((day) => `2026-03-${day}`),
  );
  // The points are already in rupees, so adding them may leave a tiny fraction that an exact
  // comparison would trip over.
  const total = sales.points?.reduce((sum, { value }) => sum + value, 0) ?? 0;
  expect(sales.total?.value).toBeCloseTo(total, 2);

  const movers = (await forecast('demand?days=7&limit=10')) as DemandForecast;
  expect(movers.products).toHaveLength(10);
  expect(movers.products.map(({ name }) => name)).toContain(SHOWCASE.everyday);

  // Asked for by its id, a product without sales is still listed, with a status in place of
  // figures.
  const [unsold] = state.products.where({ name: SHOWCASE.incomplete });
  expect((await forecast(`demand?days=7&productId=${unsold?.id}`)).products).toMatchObject([
    { status: 'InsufficientHistory', history: { days: 0 } },
  ]);
  expect((await forecast('sales?days=400')).code).toBe('forecast.days_invalid');
  expect((await forecast('sales?days=7', 'cashier')).code).toBe('auth.permission_denied');
  await close();
});
