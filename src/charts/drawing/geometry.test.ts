/*
 * Pins down the numbers behind the drawings: where scales end, the exact SVG path texts, and how a
 * length is shared among segments. Paths are compared as whole strings, so a change in rounding or
 * in the order of commands fails here too.
 */
import { arcPath, arcStrokePath, areaPath, barPath, linePath, type Point } from './paths';
import { niceMax, niceTicks } from './scale';
import { segmentLayout } from './segmentLayout';

test.each([
  [0.003, 0.003],
  [0.115, 0.12],
  [7, 8],
  [10, 10],
  [96, 100],
  [101, 120],
  [1234, 1500],
  [99999, 100000],
  [1.0000000005, 1],
  [1.2000001, 1.5],
  [0, 1],
  [-5, 1],
  [NaN, 1],
])('a scale for %p ends at %p', (value, end) => {
  expect(niceMax(value)).toBe(end);
});

test('ticks divide the scale evenly', () => {
  expect(niceTicks(45000)).toEqual([0, 25000, 50000]);
  expect(niceTicks(7, 4)).toEqual([0, 2, 4, 6, 8]);
});

// The corner of 4 shrinks to 3 in a bar 3 high, and a negative width is drawn as 0.
test.each([
  ['top', { x: 10, y: 20, width: 16, height: 50 }, 'M10 70V24A4 4 0 0 1 14 20H22A4 4 0 0 1 26 24V70Z'],
  ['top', { x: 10, y: 20, width: 16, height: 3 }, 'M10 23V23A3 3 0 0 1 13 20H23A3 3 0 0 1 26 23V23Z'],
  ['top', { x: 10, y: 20, width: -1, height: 5 }, 'M10 25V20A0 0 0 0 1 10 20H10A0 0 0 0 1 10 20V25Z'],
  [
    'right',
    { x: 0, y: 6, width: 120.456, height: 12 },
    'M0 6H116.46A4 4 0 0 1 120.46 10V14A4 4 0 0 1 116.46 18H0Z',
  ],
] as const)('a bar rounded at the %s in the box %p', (end, box, path) => {
  expect(barPath(box, 4, end)).toBe(path);
});

// An SVG arc that ends where it starts draws nothing, so the full ring is made of half circles.
// The inner ones run the other way, which keeps the hole open.
test.each([
  [0, 90, 'M70 0A70 70 0 0 1 140 70L122 70A52 52 0 0 0 70 18Z'],
  [0, 360, 'M70 0A70 70 0 1 1 70 140A70 70 0 1 1 70 0ZM70 18A52 52 0 1 0 70 122A52 52 0 1 0 70 18Z'],
])('a piece of a ring from %i to %i degrees', (start, end, path) => {
  expect(arcPath({ cx: 70, cy: 70, outer: 70, inner: 52, start, end })).toBe(path);
});

test.each([
  [270, 'M50 10A40 40 0 1 1 10 50'],
  [180, 'M50 10A40 40 0 0 1 50 90'],
  [360, 'M50 10A40 40 0 1 1 49.99 10'],
])('an arc from the top to %i degrees', (end, path) => {
  expect(arcStrokePath({ cx: 50, cy: 50, radius: 40, start: 0, end })).toBe(path);
});

// At this radius an end just short of the start could round to the same two decimals and vanish,
// hence two halves.
test('a small ring that is full', () => {
  expect(arcStrokePath({ cx: 20, cy: 20, radius: 17.5, start: 0, end: 360 })).toBe(
    'M20 2.5A17.5 17.5 0 1 1 20 37.5A17.5 17.5 0 1 1 20 2.5Z',
  );
});

test('lines and the areas under them', () => {
  const points: Point[] = [
    [0, 10],
    [12.345, 20.001],
    [30, 5],
  ];
  expect(linePath(points)).toBe('M0 10L12.35 20L30 5');
  expect(areaPath(points, 100)).toBe('M0 10L12.35 20L30 5L30 100L0 100Z');
  expect([linePath([]), areaPath([], 100)]).toEqual(['', '']);
});

// In the first row two gaps leave 96; the smallest value is raised to 3, and the other 93 are
// split 50 to 30. A ring has a third gap, between its last and first pieces. Where the minimum
// sizes don't fit, the pieces share the room equally, and values that aren't positive get no
// place.
test.each([
  [[50, 30, 1], { length: 100, gap: 2, minSize: 3 }, ['0+58.125', '60.125+34.875', '97+3']],
  [
    [50, 30, 1, 0, -3],
    { length: 100, gap: 2, minSize: 3, ring: true },
    ['0+56.875', '58.875+34.125', '95+3', null, null],
  ],
  [[1, 1, 1, 100], { length: 20, gap: 2, minSize: 3 }, ['0+3', '5+3', '10+3', '15+5']],
  [[1, 1, 1], { length: 10, gap: 5, minSize: 3 }, ['0+0', '5+0', '10+0']],
  [[1, 2, 3, 100], { length: 40, minSize: 20 }, ['0+10', '10+10', '20+10', '30+10']],
  [['7', NaN], { length: 100, gap: 2, ring: true }, ['0+100', null]],
  [[5], { length: 0 }, [null]],
])('the values %p in %p take the places %p', (values, options, places) => {
  const spans = segmentLayout(values, options);
  const written = spans.map((span) => span && `${rounded(span.start)}+${rounded(span.size)}`);
  expect(written).toEqual(places);
});

/**
 * Removes floating-point noise before the places are compared as text.
 */
function rounded(value: number): number {
  return Number(value.toFixed(6));
}
