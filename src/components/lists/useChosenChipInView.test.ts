/*
 * Checks the scroll arithmetic of `chipOffset` alone, with no strip drawn.
 */
import { chipOffset } from './useChosenChipInView';

// With a margin of 24, the third case gives 400 + 80 + 24 - 300 = 204 and the last 100 - 24 = 76.
it.each([
  { chip: 'the first one', start: 16, offset: 0, target: 0 },
  { chip: 'one in view', start: 200, offset: 100, target: 100 },
  { chip: 'one beyond the end', start: 400, offset: 0, target: 204 },
  { chip: 'one before the start', start: 100, offset: 300, target: 76 },
])('scrolls $chip into view with room around it', ({ start, offset, target }) => {
  expect(chipOffset({ start, width: 80 }, { offset, width: 300 }, 24)).toBe(target);
});
