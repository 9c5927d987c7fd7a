/*
 * Checks how the lines of a past invoice become lines of a new bill, given today's products by id.
 */
import { testProduct } from '@/testing/products';

import { repeatLines } from './repeatInvoice';

const dolo = testProduct({ id: 'dolo', name: 'Dolo 650' });
const gone = testProduct({ id: 'gone', name: 'Gone', isActive: false });

const sold = (productId: string, quantity: number, saleUnitName = 'Strip of 10', unitsPerSaleUnit = 10) => ({
  productId,
  productName: `${productId} as it was called`,
  saleUnitName,
  unitsPerSaleUnit,
  quantity,
  baseUnits: quantity * unitsPerSaleUnit,
  returnedUnits: 0,
});

test('a past sale comes back in the packs of today, without what is no longer sold or came back', () => {
  // All 7 × 10 = 70 units came back, so this line adds nothing to the strips below.
  const mistake = { ...sold('dolo', 7), returnedUnits: 70 };
  const { lines, skipped } = repeatLines(
    [
      sold('dolo', 2),
      sold('gone', 1),
      sold('dolo', 1, 'Strip of 15', 15),
      sold('dolo', 3),
      mistake,
      sold('gone', 4),
    ],
    new Map([dolo, gone].map((product) => [product.id, product])),
  );
  // The 2 and 3 strips join in one line; no pack of today matches the strip of 15, so it becomes 1
  // × 15 loose units.
  expect(lines.map(({ mode, packId, quantity }) => ({ mode, packId, quantity }))).toEqual([
    { mode: 'pack', packId: 'dolo-strip', quantity: '5' },
    { mode: 'loose', packId: null, quantity: '15' },
  ]);
  // Sold on two lines but named once, by the name on the invoice.
  expect(skipped).toEqual(['gone as it was called']);
});

test('a pack that three batches have filled is one whole pack again', () => {
  const third = sold('dolo', 0.333);
  const { lines } = repeatLines([third, third, third], new Map([[dolo.id, dolo]]));
  // The sum is 3 × 0.333 = 0.999, which is rounded to a whole pack at the end.
  expect(lines.map(({ quantity }) => quantity)).toEqual(['1']);
});
