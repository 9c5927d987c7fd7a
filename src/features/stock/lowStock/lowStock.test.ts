/*
 * Checks the order of the low-stock list and the figures behind the bar, including the limits
 * where its tone changes.
 */
import { byShortfall, sellableMeter, type LowStockItem } from './lowStock';

it('lists the largest shortfall first', () => {
  const item = (productName: string, minimumQuantity: number, sellable: number): LowStockItem => ({
    productId: productName,
    productName,
    minimumQuantity,
    sellable,
    baseUnit: 'Tablet',
    suggestedOrder: null,
  });
  // Ibuprofen lacks 8 and the others 5 each, so it comes first; the tie between Zinc and Aspirin
  // is settled by name.
  const rows = [item('Zinc', 5, 0), item('Aspirin', 5, 0), item('Ibuprofen', 10, 2)];
  expect(byShortfall(rows).map(({ productName }) => productName)).toEqual(['Ibuprofen', 'Aspirin', 'Zinc']);
});

// The third case has more than twice its minimum, so the scale is 25 and the marker drops to 10 /
// 25 = 0.4. The last two have no minimum: with stock the bar is full, and below zero it counts as
// empty.
it.each([
  [0, 10, { value: 0, marker: 0.5, tone: 'error' }],
  [10, 10, { value: 0.5, marker: 0.5, tone: 'warning' }],
  [25, 10, { value: 1, marker: 0.4, tone: 'success' }],
  [3, 0, { value: 1, marker: 0, tone: 'success' }],
  [-2, 0, { value: 0, marker: 0, tone: 'error' }],
] as const)('fills the bar for %d to sell with a minimum of %d', (sellable, minimum, meter) => {
  expect(sellableMeter(sellable, minimum)).toEqual(meter);
});
