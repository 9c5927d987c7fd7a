/*
 * Pins the geometry of line charts in pixels: where scales end, where points, ranges and grid
 * lines fall, and how a line is split. Most cases share `PLOT`, whose insets leave x from 2 to 102
 * and y from 8 to 108, so a pixel offset is also a percentage.
 */
import { lineLayout, sparkLayout, splitLine, type LinePoint } from './lineLayout';
import type { Point } from '../drawing/paths';

/** An inner box of 100 by 100. */
const PLOT = { width: 108, height: 114, band: false };

function points(...values: (number | string)[]): LinePoint[] {
  return values.map((y, x) => ({ x, y }));
}

// For -30 and 20 the scale spans 50, so zero lies at 8 + 20 / 50 * 100 = 48; the level at 108 is
// the bottom, -30.
test.each([
  ['only sums above zero', points(0, 35, 80), 80, [108, 58, 8], 108],
  ['sums on both sides', points(-30, 20), 20, [48, 28, 8, 108], 48],
  ['only debts', points(-30, -20), -30, [8, 108], 8],
  ['nothing at all', points(0, 0), 0, [8], 8],
])('a scale always holds zero: %s', (_, data, scaleEnd, gridLevels, zeroLevel) => {
  expect(lineLayout(data, PLOT)).toMatchObject({ scaleEnd, gridLevels, zeroLevel });
});

test('points stand as far apart as their days, or evenly when a day is unclear', () => {
  const across = (...dates: string[]) =>
    lineLayout(
      dates.map((x) => ({ x, y: 1 })),
      PLOT,
    ).line.map(([x]) => x);
  // The second day is a quarter of the way through four days: 2 + 25 = 27. A repeated or
  // unreadable date makes all places fall back to their indexes, which puts the middle one at 52.
  expect(across('2026-08-01', '2026-08-02', '2026-08-05')).toEqual([2, 27, 102]);
  expect(across('2026-08-01', '2026-08-01', '2026-08-05')).toEqual([2, 52, 102]);
  expect(across('2026-08-01', 'soon', '2026-08-05')).toEqual([2, 52, 102]);
});

test('the likely range counts for the scale only while it is drawn, and one point alone has no shape', () => {
  const oneRange: LinePoint[] = [
    { x: 0, y: 120 },
    { x: 1, y: 950, low: 700, high: 1300 },
  ];
  // Without the band 950 rounds up to 1000; with it the high of 1300 counts and needs 1500.
  expect(lineLayout(oneRange, PLOT).scaleEnd).toBe(1000);
  expect(lineLayout(oneRange, { ...PLOT, band: true })).toMatchObject({ scaleEnd: 1500, band: [] });

  const twoRanges: LinePoint[] = [
    { x: 0, y: 50, low: 40, high: 60 },
    { x: 1, y: 50, low: null, high: 90 },
    { x: 2, y: 50, low: '0', high: '100' },
  ];
  // The middle point has no low and is left out. The outline runs along the highs, then back along
  // the lows.
  expect(lineLayout(twoRanges, { ...PLOT, band: true }).band).toEqual([
    [2, 48],
    [102, 8],
    [102, 108],
    [2, 68],
  ]);
});

// From 3, the dashed part still takes in point 2, hence 3 and 2. An index that is fractional,
// negative or past the end leaves the line whole.
test.each([
  [undefined, 4, 0],
  [0, 0, 4],
  [1, 1, 4],
  [3, 3, 2],
  [4, 4, 0],
  [2.5, 4, 0],
  [-1, 4, 0],
])(
  'of four points dashed from %p, %i are joined by the solid line and %i by the dashed one',
  (from, solid, dashed) => {
    const line: Point[] = [0, 1, 2, 3].map((x) => [x, 0]);
    const parts = splitLine(line, from);
    expect([parts.solid.length, parts.dashed.length]).toEqual([solid, dashed]);
  },
);

test('a small trend fills its box, with zero on its base line', () => {
  expect(sparkLayout([0, 3, 6], { width: 108, height: 40 })).toEqual({
    line: [
      [4, 36],
      [54, 20],
      [104, 4],
    ],
    zeroLevel: 36,
  });
});
