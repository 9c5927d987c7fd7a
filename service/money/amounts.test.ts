/*
 * Checks how prices and percentages round to whole paise, and which values pass as an amount.
 */
import { isAmount, percentOf, priceOfUnits } from './amounts';

it.each([
  [10, 3250, 10, 3250],
  [1, 3250, 15, 217],
  // Fifteen single tablets never cost more than their strip.
  [15, 3250, 15, 3250],
  [0.5, 3250, 10, 163],
])('prices %d units of a %d paise pack of %d', (units, pack, unitsPerPack, price) => {
  expect(priceOfUnits(units, pack, unitsPerPack)).toBe(price);
});

it('takes a percentage to the paisa, a half going up', () => {
  // 12.35 becomes 1235 hundredths, and 1000 * 1235 / 10,000 = 123.5 goes up to 124.
  expect(percentOf(1000, 12.35)).toBe(124);
  expect(percentOf(4200, 5)).toBe(210);
});

it('takes for an amount what somebody could have paid', () => {
  // 20.999 comes back from whole paise as 21, so it fails.
  const given = [0.1, -21.35, 999_999_999.99, 8_901_234_567_890, 1e308, NaN, 20.999, '21', null];
  expect(given.filter(isAmount)).toEqual([0.1, -21.35, 999_999_999.99]);
});
