/*
 * Checks how values become arcs in degrees, for rings that divide a whole and rings that fill up.
 */
import { donutArcs, progressArcs, type RingArc } from './arcs';

function written(arcs: RingArc[]): string[] {
  return arcs.map(
    ({ color, start, end }) => `${color} ${Number(start.toFixed(2))}-${Number(end.toFixed(2))}`,
  );
}

// The gaps of three parts leave 354 degrees; 70 % is 247.8, moved on by half a gap. Beside 1000,
// the 1 is raised to the least arc of 2 degrees.
test.each([
  [
    [70, 20, 10],
    ['c0 1-248.8', 'c1 250.8-321.6', 'c2 323.6-359'],
  ],
  [
    [5, 0, 3],
    ['c0 1-223.5', 'c2 225.5-359'],
  ],
  [
    [1000, 1],
    ['c0 1-355', 'c1 357-359'],
  ],
  [[0, 7], ['c1 0-360']],
  [[0, -7], ['chartTrack 0-360']],
])('the parts %p of a whole lie around the ring', (values, arcs) => {
  const segments = values.map((value, index) => ({ key: `${index}`, label: '', value, color: `c${index}` }));
  expect(written(donutArcs(segments, 2))).toEqual(arcs);
});

// A share of 0.004 sweeps 1.44 degrees, too little to draw, yet the track still starts after it.
// With 0.7 and 0.5 the second gets only what is left.
test.each([
  [[0.6], ['chartTrack 217-359', 'primary 0-216']],
  [[1.2], ['primary 0-360']],
  [[0], ['chartTrack 0-360']],
  [[0.004], ['chartTrack 2.44-359']],
  [
    [5 / 9, 3 / 9, 1 / 9],
    ['primary 1-199', 'primary 201-319', 'primary 321-359'],
  ],
  [
    [0.7, 0.5],
    ['primary 1-251', 'primary 253-359'],
  ],
])('the shares %p fill a progress ring', (values, arcs) => {
  const shares = values.map((value, index) => ({ key: `${index}`, value }));
  expect(written(progressArcs(shares, 'primary'))).toEqual(arcs);
});
