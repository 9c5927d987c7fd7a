/*
 * Pins the headings, expiry tones and pack words of purchasing against a fixed present day, so
 * that the results don't shift with the calendar.
 */
import { dayHeading, expiryLook, monthHeading, shortDate } from './dateTexts';
import { packNoun, packs } from './packTexts';

const TODAY = '2025-03-05';

it.each([
  ['2025-03-05', 'Today'],
  ['2025-03-04', 'Yesterday'],
  ['2025-03-06', 'Thu, 6 Mar'],
  ['2024-12-30', 'Mon, 30 Dec 2024'],
  ['2025-02-30', 'No date'],
])('heads the bills of %s with "%s"', (date, heading) => {
  expect(dayHeading(date, TODAY)).toBe(heading);
});

it('warns of an expiry for half a year', () => {
  // Counted from 5 March 2025 these have -1, 0, 183 and 184 days left, and the empty one counts as
  // Infinity: the warning covers 0 to 183 days, both included.
  const tones = ['2025-03-04', '2025-03-05', '2025-09-04', '2025-09-05', ''].map(
    (expiry) => expiryLook(expiry, TODAY).tone,
  );
  expect(tones).toEqual(['error', 'warning', 'warning', 'neutral', 'neutral']);
});

it('writes days and months briefly', () => {
  expect([shortDate('2025-03-05'), shortDate('')]).toEqual(['5 Mar', '']);
  expect([monthHeading('2025-03-05'), monthHeading('soon')]).toEqual(['March 2025', 'No date']);
});

it('counts in packs by their own name', () => {
  // A third of a pack is cut to three decimals.
  expect([packs(25, 10), packs(1, 3)]).toEqual([2.5, 0.333]);
  const nouns = [packNoun('Strip of 10', 2), packNoun('Box', 3), packNoun('Bottle', 1), packNoun('10s', 2)];
  expect(nouns).toEqual(['strips', 'boxes', 'bottle', '']);
});
