/*
 * Tests customer scoring at two levels. The first tests feed made-up visit days straight to
 * segmentOf and churnOf. The last one sends requests to a test pharmacy and changes its stored
 * bills, role and settings between them, so its steps build on each other and their order matters.
 */
import type {
  CustomerInsightPage,
  CustomerInsightsSummary,
} from '@/features/insights/customers/customerInsight';

import { churnOf, segmentOf } from './customerInsight';
import { PHARMACY } from '../demo/organizations';
import { openTestPharmacy } from '../testPharmacy';

const TODAY = 1000;
/**
 * Days are given as days ago with the oldest visit first, which leaves them ascending as day
 * numbers. The scoring relies on that order: it reads the last entry as the latest visit.
 */
const buyer = (daysAgo: number[], paise = 100) => ({
  customerId: 'c',
  days: daysAgo.map((days) => TODAY - days),
  paise,
});

it.each([
  ['Champions', [60, 45, 30, 15, 2], 900],
  ['Loyal', [60, 45, 30, 15, 2], 100],
  ['Loyal', [40, 20, 10], 900],
  ['New', [12], 100],
  ['Promising', [50, 20], 100],
  ['NeedsAttention', [90, 60, 40], 100],
  ['AtRisk', [150, 120, 80], 100],
  ['Hibernating', [100], 100],
  ['Lost', [300, 250, 200], 900],
])('finds %s', (segment, daysAgo, paise) => {
  // With 500 as the least of the best spenders, 900 paise makes a Champion of the same five visits
  // that 100 paise leaves Loyal. The Lost case spends 900 too, but 200 days away decides first.
  expect(segmentOf(buyer(daysAgo, paise), TODAY, 500)).toBe(segment);
});

it('judges nobody by fewer than three visits, and others by their usual gap', () => {
  expect(churnOf(buyer([40, 10]), TODAY).risk).toBeNull();
  // The visits lie 10 days apart, so the chance of being overdue is 1 - exp(-last / 10): about
  // 0.18, 0.80 and 0.98 against the limits 0.75 and 0.9.
  expect([2, 16, 40].map((last) => churnOf(buyer([last + 20, last + 10, last]), TODAY).risk)).toEqual([
    'Low',
    'Medium',
    'High',
  ]);
});

it('adds up to everybody who bought, and names them only to who may see customers', async () => {
  const { ask, close, state } = await openTestPharmacy();
  const asked = async (path: string, as = 'manager') =>
    (await ask('GET', `/customer-insights/${path}`, { as, branch: 'kothrud' })).body;
  const summary = (await asked('summary')) as CustomerInsightsSummary;
  const { segments = [], churn } = summary;
  const sum = (figures: number[]) => figures.reduce((total, figure) => total + figure, 0);
  expect(summary.status).toBe('Ready');
  expect(sum(segments.map(({ customers }) => customers))).toBe(summary.customers);
  expect(sum(segments.map(({ value }) => value))).toBeCloseTo(summary.value, 2);
  expect(sum(Object.values(churn ?? {}))).toBe(summary.customers);

  const loyal = segments.find(({ segment }) => segment === 'Loyal');
  const page = (await asked('customers?segment=Loyal&page=2&pageSize=10')) as CustomerInsightPage;
  expect(page).toMatchObject({ page: 2, totalCount: loyal?.customers, customerDetailsShown: true });
  expect(page.totalPages).toBe(Math.ceil((loyal?.customers ?? 0) / 10));
  const values = page.items.map(({ value }) => value);
  // Sorting a copy matters: sort works in place, so the list would otherwise be compared with
  // itself.
  expect(values).toEqual([...values].sort((a, b) => b - a));
  expect(page.items[0]?.name).toBeTruthy();

  // Who has brought back all that they took on their last visit hasn't bought anything then.
  const { customerId = '', visits, lastPurchase = '' } = page.items[0] ?? {};
  // A Loyal customer has at least three visits, so one still remains to be listed after losing the
  // last. All bills of that day must be returned, as a visit is a day and not a bill.
  for (const bill of state.invoices.where({ customerId, invoiceDate: lastPurchase })) {
    const lines = bill.lines.map((line) => ({ ...line, returnedUnits: line.baseUnits }));
    state.invoices.put({ ...bill, lines });
  }
  const { items } = (await asked('customers?pageSize=100')) as CustomerInsightPage;
  const now = items.find((customer) => customer.customerId === customerId);
  expect(now?.visits).toBe(Number(visits) - 1);
  expect(now?.lastPurchase.localeCompare(lastPurchase)).toBe(-1);

  const [manager] = state.roles.where({ systemKey: 'branch_manager', organizationId: PHARMACY });
  if (manager) {
    const permissions = manager.permissions.filter((permission) => permission !== 'customers.view');
    state.roles.put({ ...manager, permissions });
  }
  // Without the permission the list is still answered, only without names.
  const hidden = (await asked('customers?churnRisk=High')) as CustomerInsightPage;
  expect(hidden.customerDetailsShown).toBe(false);
  expect(hidden.items[0]).not.toHaveProperty('name');

  state.settings.change(PHARMACY, { customerInsightsEnabled: false });
  expect((await asked('summary')).code).toBe('customer_insights.disabled');
  await close();
});
