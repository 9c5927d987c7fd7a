/*
 * Runs both customer screens against a fake server and checks what appears and which requests were
 * sent. The fixtures leave out names and include a segment that SEGMENTS doesn't list, so the
 * fallbacks are exercised along with the usual path.
 */
import { fireEvent, screen } from '@testing-library/react-native';

import { cashierWith, fakeServer, refusal } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import type { CustomerInsight, CustomerInsightsSummary } from './customerInsight';
import { CustomerInsightsScreen } from './CustomerInsightsScreen';
import { churnEstimate, customerName, segmentLabel } from './customerInsightTexts';
import { CustomerSegmentScreen } from './CustomerSegmentScreen';

/**
 * The figures agree with each other: 50 + 2 customers and 3 + 4 + 5 + 40 by churn both make 52,
 * and the two values add up to 90,000. "Seasonal" isn't a known segment, so its tile has to work
 * with the name as it came.
 */
const SUMMARY: CustomerInsightsSummary = {
  status: 'Ready',
  from: '2025-03-11',
  asOf: '2026-03-10',
  customers: 52,
  value: 90_000,
  walkInInvoices: 1,
  segments: [
    { segment: 'Loyal', customers: 50, value: 80_000, highChurnRisk: 3 },
    { segment: 'Seasonal', customers: 2, value: 10_000, highChurnRisk: 0 },
  ],
  churn: { high: 3, medium: 4, low: 5, insufficientHistory: 40 },
  modelVersion: 'rfm-1',
};
/**
 * Has neither name nor mobile, in line with `customerDetailsShown: false` in the pages below.
 */
const customer = (number: number): CustomerInsight => ({
  customerId: `customer-${number}`,
  visits: 4,
  lastPurchase: '2026-02-01',
  value: 500,
  churn: { status: 'Scored', risk: 'High', overdueProbability: 0.734 },
});
/**
 * Both ends are included: `pageOf(25, 29, 30)` holds the five customers 25 to 29 out of a total of
 * 30.
 */
const pageOf = (from: number, to: number, totalCount: number) => ({
  items: Array.from({ length: to - from + 1 }, (_, index) => customer(from + index)),
  page: 1,
  totalPages: 4,
  totalCount,
  asOf: '2026-03-10',
  customerDetailsShown: false,
});
/**
 * Has the one right that the guard asks for on these screens.
 */
const analyst = cashierWith('ai.customer_insights');

it('names customers, segments and estimates as far as they are known', () => {
  expect(customerName({ customerId: 'abcdefgh' })).toBe('Customer abcdef');
  expect(segmentLabel('Seasonal')).toBe('Seasonal');
  expect(churnEstimate({ status: 'Scored', overdueProbability: 0.734 })).toContain('73% chance');
  expect(churnEstimate({ status: 'Scored' })).toBeNull();
  // The status decides: without "Scored" even a given probability yields no estimate.
  expect(churnEstimate({ status: 'InsufficientHistory', overdueProbability: 0.5 })).toBeNull();
});

it('shows the groups, the risks and who is at risk, and opens a group', async () => {
  // Five customers of six are returned, so the total exceeds the rows and "See all" has to appear.
  const server = fakeServer(
    {
      'GET /api/v1/customer-insights/summary': () => SUMMARY,
      'GET /api/v1/customer-insights/customers': () => pageOf(1, 5, 6),
    },
    analyst,
  );
  await renderInApp(CustomerInsightsScreen, { server, routes: ['CustomerSegment'] });
  expect(await screen.findByText(/1 bill without a customer/)).toBeOnTheScreen();
  expect(await screen.findByText('See all')).toBeOnTheScreen();
  // Presses the unknown segment, which has to open its list like a known one.
  fireEvent.press(screen.getByTestId('segment-Seasonal'));
  expect(await screen.findByText('CustomerSegment')).toBeOnTheScreen();
});

it('says that insights are switched off, and asks for no customers then', async () => {
  const server = fakeServer(
    {
      'GET /api/v1/customer-insights/summary': () => {
        // The code is what `isSwitchedOff` compares; the detail is free text.
        throw refusal(422, { code: 'customer_insights.disabled', detail: 'Switched off until the review.' });
      },
    },
    analyst,
  );
  await renderInApp(CustomerInsightsScreen, { server });
  expect(await screen.findByText('Customer insights are switched off')).toBeOnTheScreen();
  // Proves that the second request waits for a successful summary.
  expect(server.sent('GET /api/v1/customer-insights/customers')).toHaveLength(0);
});

it('adds pages of customers, and shows nobody twice who moved down meanwhile', async () => {
  // The second page starts with customer 25, who was already the last on the first page, as if
  // someone had moved ahead between the two requests.
  const server = fakeServer(
    {
      'GET /api/v1/customer-insights/customers': ({ path }) =>
        path.includes('page=2') ? pageOf(25, 29, 30) : pageOf(1, 25, 30),
    },
    analyst,
  );
  await renderInApp(CustomerSegmentScreen, { server, params: { churnRisk: 'High' } });
  // The 30 comes from the total, while the first page brings just 25 rows.
  expect(await screen.findByText('30 customers · highest value first · as of 10 Mar 2026')).toBeOnTheScreen();
  expect(
    screen.getByText('Names and mobile numbers need the permission to see customers.'),
  ).toBeOnTheScreen();
  // The filter from the route has to reach the server, since the fake one returns the same
  // customers with or without it.
  expect(server.sent('GET /api/v1/customer-insights/customers')[0]?.path).toContain('churnRisk=High');

  fireEvent.press(await screen.findByText('Load more'));
  // 25 + 5 rows less the repeated customer make 29; a count of 30 would mean that customer 25 is
  // listed twice.
  expect(await screen.findByText('Showing 29 of 30')).toBeOnTheScreen();
});
