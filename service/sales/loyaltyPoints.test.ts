/*
 * Pins down that earned points are rounded down: at 15 points per ₹100, ₹819.99 would give
 * 122.9985 and earns 122.
 */
import { earnedPoints } from './loyaltyPoints';
import { usualSettings } from '../setup/settings';

it.each([
  [5, 820, 41],
  [15, 820, 123],
  [15, 819.99, 122],
])('with %s points for ₹100, ₹%s earn %s', (loyaltyPointsPer100, amount, points) => {
  const settings = { ...usualSettings(''), loyaltyEnabled: true, loyaltyPointsPer100 };
  const payment = { kind: 'Cash', methodName: 'Cash', amount, reference: null, change: null } as const;
  expect(earnedPoints([payment], settings)).toBe(points);
});
