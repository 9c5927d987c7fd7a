import { adjustmentsByDay } from './adjustmentTexts';

it('puts corrections under their days in India, in the order in which the days first come', () => {
  const hoursAgo = (hours: number) => new Date(Date.now() - hours * 3_600_000).toISOString();
  const rows = [
    { id: 'a', requestedAt: hoursAgo(0) },
    { id: 'b', requestedAt: hoursAgo(24) },
    { id: 'c', requestedAt: hoursAgo(0) },
    { id: 'd', requestedAt: '2024-03-31T20:00:00Z' },
    { id: 'e', requestedAt: 'soon' },
  ];
  const sections = adjustmentsByDay(rows);
  expect(sections.map(({ title, items }) => [title, items.map(({ id }) => id).join('')])).toEqual([
    ['Today', 'ac'],
    ['Yesterday', 'b'],
    ['Mon, 1 Apr', 'd'],
    ['Earlier', 'e'],
  ]);
});
