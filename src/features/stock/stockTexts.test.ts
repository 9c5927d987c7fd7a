import { countOf, daySections, istDay, signedQuantity } from './stockTexts';

it.each([
  [5, '+5'],
  [-2.5, '−2.5'],
  [0, '0'],
  [NaN, '0'],
])('writes %p with a sign', (quantity, text) => expect(signedQuantity(quantity)).toBe(text));

it('counts in words', () => {
  expect([countOf(1, 'line'), countOf(0, 'batch'), countOf(NaN, 'line')]).toEqual([
    '1 line',
    '0 batches',
    '0 lines',
  ]);
});

it('knows the day of a moment in India', () => {
  expect(istDay('2024-03-31T20:00:00Z')).toBe('2024-04-01');
  expect([istDay('soon'), istDay(null), istDay(undefined)]).toEqual(['', '', '']);
});

it('puts rows under their days, in the order in which the days first come', () => {
  const hoursAgo = (hours: number) => new Date(Date.now() - hours * 3_600_000).toISOString();
  const rows = [
    { id: 'a', at: hoursAgo(0) },
    { id: 'b', at: hoursAgo(24) },
    { id: 'c', at: hoursAgo(0) },
    { id: 'd', at: null },
  ];
  const sections = daySections(rows, ({ at }) => at);
  expect(sections.map(({ title, items }) => [title, items.map(({ id }) => id).join('')])).toEqual([
    ['Today', 'ac'],
    ['Yesterday', 'b'],
    ['Earlier', 'd'],
  ]);
});
