/*
 * Checks the forecast wording, the sales chart and the forecasts screen as a user meets them. Two
 * builders make server answers whose totals grow with the horizon, so the number in a text shows
 * which horizon it was made for. The wording and chart tests call plain functions. The screen
 * tests render the whole screen against a fake server, which lets a test hold back or refuse one
 * answer while the other arrives.
 */
import { fireEvent, screen } from '@testing-library/react-native';

import { cashierWith, fakeServer, refusal } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import type { ProductDemandForecast, SalesForecast } from './forecast';
import { salesChart } from './forecastChartTexts';
import { ForecastsScreen } from './ForecastsScreen';
import { insufficientText, methodLine, staleText, typicalError, unitsText } from './forecastTexts';

const HISTORY = { days: 90, requiredDays: 28, requiredSaleDays: 3 };
/**
 * Counts on from 2026-03-10, the day after `through`: 7 days end on 2026-03-16 and 14 on
 * 2026-03-23. The day is simply added to 10, so more than 22 days would give dates that March
 * doesn't have.
 */
const forecastOf = (days: number): SalesForecast => ({
  status: 'Forecast',
  days,
  total: { value: 1000 * days, low: 800 * days, high: 1200 * days },
  points: Array.from({ length: days }, (_, day) => ({
    date: `2026-03-${10 + day}`,
    value: 1000,
    low: 800,
    high: 1200,
  })),
  method: 'seasonal_naive',
  backtest: { wapePercent: 12.5 },
  history: { ...HISTORY, stale: false, through: '2026-03-09' },
});
/**
 * Sells 10 a day, so the screen has to say 140 for 14 days and 70 for 7.
 */
const mover = (days: number): ProductDemandForecast => ({
  productId: 'p-1',
  name: 'Paracetamol 650 mg Tablets',
  baseUnit: 'Tablet',
  status: 'Forecast',
  total: { value: 10 * days, low: 0, high: 20 * days },
  history: HISTORY,
});

it('words methods, errors and quantities, and says nothing that it does not know', () => {
  // A half is rounded up: 12.5 becomes 13.
  expect(typicalError({ wapePercent: 12.5 })).toBe('13%');
  expect(typicalError({ wapePercent: null })).toBeNull();
  expect(methodLine('holt_winters', null)).toBe('Holt-Winters');
  expect(methodLine('prophet', { wapePercent: 8.2 })).toBe('prophet, typical error 8%');
  // The unit follows the rounded number: 0.96 becomes 1 and takes the singular, while 1.06 becomes
  // 1.1 and takes the plural.
  expect([0.96, 1.06, 12.46].map((units) => unitsText(units, 'Tablet'))).toEqual([
    '1 tablet',
    '1.1 tablets',
    '12.5 tablets',
  ]);
  expect(staleText(true, null)).toBeNull();
  expect(insufficientText()).toContain('needs 28 days with at least 3 sale days; has 0');
});

it('sets the forecast behind the sales of the 28 days before it, by date', () => {
  const sold = [{ date: '2026-03-09', invoices: 2, sales: 500, refunds: 0, netSales: 500 }];
  const chart = salesChart(forecastOf(7), sold);
  expect(chart.dashedFrom).toBe(28);
  // Points 26 and 27 are the last two days before the forecast: 2026-03-08 has no entry in `sold`
  // and counts as 0, 2026-03-09 has 500. Point 28 is the first forecast day.
  expect(chart.points.slice(26, 29).map(({ y }) => y)).toEqual([0, 500, 1000]);
  expect(chart.table[7]).toMatchObject({ key: 'a-2026-03-09', value: '₹500.00', caption: 'Actual' });
  expect(chart.summary).toContain('Shown after 28 days of actual sales.');
  // Without past sales the line is a forecast from its first point.
  expect(salesChart(forecastOf(7), null)).toMatchObject({ dashedFrom: 0 });
});

it('never shows the figure of one horizon as that of another', async () => {
  let answerLater: () => void = () => undefined;
  const server = fakeServer(
    {
      'GET /api/v1/forecasts/sales': ({ path }) => forecastOf(path.includes('days=7') ? 7 : 14),
      'GET /api/v1/forecasts/demand': async ({ path }) => {
        const days = path.includes('days=7') ? 7 : 14;
        // Only the 7-day answer waits; its promise hands `resolve` to the test, which lets the
        // answer go by calling `answerLater`.
        if (days === 7) await new Promise<void>((resolve) => (answerLater = resolve));
        return { days, historyStale: false, historyThrough: null, products: [mover(days)] };
      },
    },
    cashierWith('ai.forecast'),
  );
  await renderInApp(ForecastsScreen, { server, routes: ['ProductForecast'] });
  expect(await screen.findByText('About 140 tablets in 14 days')).toBeOnTheScreen();

  fireEvent.press(screen.getByText('7 days'));
  expect(await screen.findByText('Forecast, next 7 days')).toBeOnTheScreen();
  // The sales forecast has already moved on to 7 days, but the movers are still those of the
  // 14-day answer and have to keep saying so.
  expect(screen.getByText('About 140 tablets in 14 days')).toBeOnTheScreen();
  answerLater();
  expect(await screen.findByText('About 70 tablets in 7 days')).toBeOnTheScreen();
  expect(server.sent('GET /api/v1/reports/sales-summary')).toHaveLength(0);
});

it('asks for nothing on behalf of who may not see forecasts', async () => {
  const { server } = await renderInApp(ForecastsScreen);
  expect(screen.getByText("Forecasts aren't available to you here")).toBeOnTheScreen();
  expect(server.sent('GET /api/v1/forecasts')).toHaveLength(0);
});

it('shows the forecast when the top movers fail, and says what failed', async () => {
  const server = fakeServer(
    {
      'GET /api/v1/forecasts/sales': () => forecastOf(14),
      'GET /api/v1/forecasts/demand': () => {
        // Only the demand request fails, so the sales forecast must not depend on it.
        throw refusal(500, { code: 'internal_error' });
      },
    },
    cashierWith('ai.forecast'),
  );
  await renderInApp(ForecastsScreen, { server });
  expect(await screen.findByText("Couldn't load product forecasts.")).toBeOnTheScreen();
  expect(screen.getByText('Forecast, next 14 days')).toBeOnTheScreen();
});
