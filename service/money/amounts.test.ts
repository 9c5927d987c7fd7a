import { percentOf, priceOfUnits } from './amounts';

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
  expect(percentOf(1000, 12.35)).toBe(124);
  expect(percentOf(4200, 5)).toBe(210);
});
