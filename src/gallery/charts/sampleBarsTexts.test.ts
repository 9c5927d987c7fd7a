/*
 * Checks the bars and their figures against the real sample series, so changing a constant of that
 * series changes the numbers expected here.
 */
import { salesBars, salesFigures } from './sampleBarsTexts';
import { sampleSales } from './sampleSales';

it('has a busy week, and a day on which nothing was sold', () => {
  // 91 days, from 15 July to 13 October. Index 7 is a closed day, and the last one holds only 0.55
  // of its sales.
  const days = sampleSales(1);
  expect(days[0]).toMatchObject({ date: '2026-07-15', sales: 4300, invoices: 10 });
  expect(days[7]).toMatchObject({ date: '2026-07-22', sales: 0, invoices: 0 });
  expect(days.at(-1)).toMatchObject({ date: '2026-10-13', sales: 1910.65, invoices: 4 });

  const week = salesBars(days, '7');
  expect(week.map(({ label }) => label)).toEqual(['Wed', 'Thu', 'Fri', 'Sat', 'Sun', 'Mon', 'Today']);
  expect(week.at(-1)?.caption).toBe('4 bills (so far)');
  const { total, average, best } = salesFigures(week);
  // Compared as text with two decimals, because sums of fractions are not exact. Today is left out
  // of the average: (21,090.62 - 1,910.65) / 6 = 3,196.66.
  expect([total.toFixed(2), average.toFixed(2)]).toEqual(['21090.62', '3196.66']);
  expect(best).toMatchObject({ title: 'Sat 10 Oct', value: 4508.07 });
});

it('adds three months up into weeks', () => {
  const weeks = salesBars(sampleSales(1), '90');
  expect(weeks).toHaveLength(13);
  expect(weeks.at(-1)).toMatchObject({ title: 'This week (so far)', label: '7 Oct' });
  const { total, average, best } = salesFigures(weeks);
  // The running week is left out here: (363,221.75 - 21,090.62) / 12 = 28,510.93.
  expect([total.toFixed(2), average.toFixed(2)]).toEqual(['363221.75', '28510.93']);
  expect(best).toMatchObject({ title: 'Week of 19 Aug' });
});
