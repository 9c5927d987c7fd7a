/*
 * Pins how a scroll position becomes the one area being read: at the edge of the reach, at the end
 * of the page, and with nothing measured.
 */
import { areaAt, type AreaId } from './areaAt';

/**
 * Not in order of their tops, so the first case passes only if areaAt sorts before it picks.
 */
const TOPS = new Map<AreaId, number>([
  ['components', 900],
  ['motion', 60],
  ['feedback', 3000],
]);

// 882 + 17 = 899 falls short of 900, while 883 + 17 = 900 reaches it, as an equal top counts.
it.each([
  ['above the first area, the first', 0, false, 'motion'],
  ['just before the next area', 882, false, 'motion'],
  ['within reach of the next area', 883, false, 'components'],
  ['at the end, the last, though it never comes to the top', 2400, true, 'feedback'],
] as const)('%s counts as the one being read', (_where, offset, atBottom, area) => {
  expect(areaAt(TOPS, { offset, threshold: 17, atBottom })).toBe(area);
});

it('knows no area before one is measured', () => {
  expect(areaAt(new Map(), { offset: 100, threshold: 17, atBottom: true })).toBeNull();
});
