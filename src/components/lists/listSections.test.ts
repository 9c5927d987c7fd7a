/*
 * Checks the two steps from flat rows to a windowed list: grouping rows into sections, and laying
 * sections out as header and row entries.
 */
import { sectionEntries, sectionsOf } from './listSections';

it('puts headings and rows one after another, and tells where each card begins and ends', () => {
  const entries = sectionEntries(
    [
      { key: 'open', items: ['a'] },
      { key: 'done', title: 'Done', subtitle: '2 counts', items: ['b', 'c'] },
    ],
    (name) => name,
  );
  // The heading isn't first, since the untitled section has already put a row before it.
  expect(entries).toEqual([
    { type: 'row', key: 'r:a', item: 'a', first: true, last: true },
    { type: 'header', key: 'h:done', title: 'Done', subtitle: '2 counts', first: false },
    { type: 'row', key: 'r:b', item: 'b', first: true, last: false },
    { type: 'row', key: 'r:c', item: 'c', first: false, last: true },
  ]);
});

const bills = (count: number, day: string) => Array.from({ length: count }, (_, number) => ({ number, day }));
/**
 * An undefined `size` lets the default of 15 apply.
 */
const cut = (rows: { day: string }[], size?: number) =>
  sectionsOf(
    rows,
    ({ day }) => day,
    (_, day) => `Day ${day}`,
    size,
  ).map(({ key, title, items }) => [key, title, items.length]);

it('groups rows by what they share, where it first appears, and cuts long groups', () => {
  expect(cut([])).toEqual([]);
  // The last bill joins the first group of day 5. Day 4 has exactly 15 rows, so no empty second
  // piece follows.
  expect(cut([...bills(1, '5'), ...bills(15, '4'), ...bills(1, '5')])).toEqual([
    ['5', 'Day 5', 2],
    ['4', 'Day 4', 15],
  ]);
  // Pieces start at 0, 15 and 30; the start in the key keeps them distinct.
  expect(cut(bills(40, '5'))).toEqual([
    ['5', 'Day 5', 15],
    ['5#15', undefined, 15],
    ['5#30', undefined, 10],
  ]);
  expect(cut(bills(40, '5'), Infinity)).toEqual([['5', 'Day 5', 40]]);
});
