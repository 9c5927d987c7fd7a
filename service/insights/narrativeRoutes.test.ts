/*
 * Checks the narrative in two ways: through its route, against the sales report of the same days,
 * and by calling `writeWeek` with made-up facts for weeks that the test pharmacy doesn't have.
 */
import type { BusinessNarrative } from '@/features/insights/narrative/narrative';

import { writeWeek, type WeekFacts } from './narrative';
import { openTestPharmacy } from '../testPharmacy';

/**
 * Also the base of the second case, which overrides only what it needs.
 */
const QUIET: WeekFacts = {
  branch: 'Baner',
  bills: 0,
  netSales: 0,
  netSalesBefore: 0,
  refunds: 0,
  bestDay: { date: '2026-03-03', netSales: 0 },
  mostSold: null,
  lowStock: 1,
};

it('tells the last seven complete days of a branch in English and in Hindi, from the figures of its reports', async () => {
  const { ask, close } = await openTestPharmacy();
  const at = { as: 'manager', branch: 'kothrud' };
  const told = async (language: string) =>
    (await ask('GET', `/narratives/business?language=${language}`, at)).body;
  // The same seven days that the narrative must pick by itself, which takes a test clock at
  // 2026-03-10.
  const { days } = (await ask('GET', '/reports/sales-summary?from=2026-03-03&to=2026-03-09', at)).body;
  const netSales = days.reduce((sum: number, day: { netSales: number }) => sum + day.netSales, 0);

  const [english, hindi] = (await Promise.all(['en', 'hi'].map(told))) as [
    BusinessNarrative,
    BusinessNarrative,
  ];
  expect(english).toMatchObject({
    source: 'Summary',
    fallbackReason: 'NotRequested',
    facts: { period: { from: '2026-03-03', to: '2026-03-09' } },
  });
  // Adding up daily amounts can leave a tiny binary remainder, hence two decimals.
  expect(english.figures?.find(({ key }) => key === 'netSales')?.value).toBeCloseTo(netSales, 2);
  expect(hindi.headline).toContain('नेट बिक्री');
  expect(hindi.figures?.map(({ value }) => value)).toEqual(english.figures?.map(({ value }) => value));
  // A language without sentences is refused rather than answered in English.
  expect((await told('mr')).code).toBe('narrative.language_invalid');
  await close();
});

it('says when nothing was sold, and compares only with a week that had sales', () => {
  expect(writeWeek(QUIET, 'en')).toMatchObject({
    headline: 'Baner sold nothing in these seven days',
    paragraphs: ['One product has reached its reorder level.'],
  });
  // `netSalesBefore` is still 0 here, so no percentage can be given.
  const first = writeWeek({ ...QUIET, bills: 2, netSales: 100, lowStock: 0 }, 'en');
  expect(first.headline).toBe('Net sales came to ₹100');
  expect(first.figures?.map(({ key }) => key)).not.toContain('change');
});
