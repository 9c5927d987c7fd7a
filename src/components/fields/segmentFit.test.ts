/*
 * Checks when options fit side by side in a track, by its width, the text size and the number of
 * options. The widths sit close to the limits, so a change to the frame, gaps or minimum sizes can
 * tip a case.
 */
import { fitsSegments, segmentWidth } from './segmentFit';

const named = (...labels: string[]) => labels.map((label) => ({ value: label, label }));

// At 150 wide, two segments get (150 - 10) / 2 = 70, just under 72. Four options fail at any
// width.
it.each([
  { options: named('Cash', 'UPI'), width: 330, fits: true, because: 'there is room' },
  { options: named('Cash', 'UPI'), width: 150, fits: false, because: 'a finger needs 72' },
  { options: named('A', 'B', 'C', 'D'), width: 1000, fits: false, because: 'four are too many' },
  { options: named('Cash', 'Credit to the account'), width: 330, fits: false, because: 'a label is cut' },
  {
    options: [{ value: 1, label: 'Due today', count: 4 }, ...named('Later')],
    width: 230,
    fits: false,
    because: 'the count needs room',
  },
  {
    options: [{ value: 1, label: 'Due today' }, ...named('Later')],
    width: 230,
    fits: true,
    because: 'there is no count',
  },
])('options of a field $width wide stand side by side: $fits, since $because', ({ options, width, fits }) => {
  expect(fitsSegments(options, width, 1)).toBe(fits);
});

test('larger text needs more room, up to one and a half times its size', () => {
  // A scale of 3 fits at 320 only because it is capped like 1.5.
  const fitsIn = (width: number) =>
    [1, 1.5, 3].map((fontScale) => fitsSegments(named('Wholesale', 'Retail'), width, fontScale));
  expect(fitsIn(290)).toEqual([true, false, false]);
  expect(fitsIn(320)).toEqual([true, true, true]);
});

test('a tight track leaves out the check mark, but no finger', () => {
  // (105 - 10) / 2 = 47.5 misses the tight minimum of 48; 128 gives 59.
  const fitsIn = (width: number) => fitsSegments(named('Packs', 'Loose'), width, 1, true);
  expect([105, 128].map(fitsIn)).toEqual([false, true]);
});

test('a track without options has no segments', () => {
  expect(segmentWidth(300, 0)).toBe(0);
});
