/*
 * Checks that the refunds of one bill add up to what was paid, whichever way its lines come back.
 * The helper plays the returns one after another and carries the returned units and the money
 * given so far from step to step, as the stored records would. The cases then compare total and
 * refund, in paise, for each step.
 */
import { roundBill, type InvoiceRounding } from '@/features/setup/settings/organizationSettings';

import { priceReturn } from './priceReturn';
import { sumInPaise, toRupees } from '../money/amounts';

/** What each return gives back, in paise, when the lines come back in these steps: [line, units]. */
function refundsOf(
  lines: [net: number, units: number][],
  rounding: InvoiceRounding,
  steps: [number, number][][],
  roundingSince = rounding,
) {
  let sold = lines.map(([net, baseUnits]) => ({ net, baseUnits, returnedUnits: 0 }));
  const payable = toRupees(roundBill(sumInPaise(lines.map(([net]) => net)), rounding));
  let given = 0;
  return steps.map((step) => {
    const returned = step.map(([index, units]) => ({ line: sold[index] as (typeof sold)[0], units }));
    // The payable amount is fixed by the rounding at the time of sale, while the return may be
    // priced under another one.
    const price = priceReturn({ payable, deliveryCharge: 0, lines: sold }, returned, given, roundingSince);
    // The units are added only after pricing, because priceReturn expects the line as it stood
    // before this step.
    sold = sold.map((line, index) => {
      const back = step.filter(([at]) => at === index).reduce((sum, [, units]) => sum + units, 0);
      return { ...line, returnedUnits: line.returnedUnits + back };
    });
    given += price.refund;
    return [price.total, price.refund];
  });
}

it.each<[string, [number, number][], InvoiceRounding, [number, number][][], number[][]]>([
  [
    'a strip in halves',
    [[21, 10]],
    'NearestRupee',
    [[[0, 5]], [[0, 5]]],
    [
      [1050, 1100],
      [1050, 1000],
    ],
  ],
  ['a strip at once', [[21, 10]], 'NearestRupee', [[[0, 10]]], [[2100, 2100]]],
  [
    'thirds of ten rupees',
    [[10, 3]],
    'None',
    [[[0, 1]], [[0, 1]], [[0, 1]]],
    [
      [333, 333],
      [334, 334],
      [333, 333],
    ],
  ],
  [
    'two lines of one bill',
    [
      [10.4, 10],
      [10.4, 10],
    ],
    'NearestRupee',
    [[[0, 10]], [[1, 10]]],
    [
      [1040, 1000],
      [1040, 1100],
    ],
  ],
  [
    'always down',
    [[21, 10]],
    'DownToRupee',
    [[[0, 5]], [[0, 5]]],
    [
      [1050, 1000],
      [1050, 1100],
    ],
  ],
  ['what was given away', [[0, 10]], 'NearestRupee', [[[0, 10]]], [[0, 0]]],
])('gives back exactly what was paid: %s', (_, lines, rounding, steps, prices) => {
  // For a strip of 21 rupees in halves, the first half is worth 1050 and rounds up to 1100. The
  // second completes the bill, so it gives the remaining 2100 - 1100 = 1000.
  expect(refundsOf(lines, rounding, steps)).toEqual(prices);
});

it('gives back what was paid also when the business rounds its bills in another way since', () => {
  const halves: [number, number][][] = [[[0, 5]], [[0, 5]]];
  // The bill of 20.60 was rounded to 21 rupees. The first half gives an unrounded 1030, and the
  // last one gives 2100 - 1030 = 1070.
  expect(refundsOf([[20.6, 10]], 'NearestRupee', halves, 'None')).toEqual([
    [1030, 1030],
    [1030, 1070],
  ]);
  const oneByOne: [number, number][][] = [[[0, 10]], [[1, 1]]];
  const bill: [number, number][] = [
    [20.6, 10],
    [0.1, 1],
  ];
  // The bill of 20.70 was rounded down to 20 rupees. The first line alone would now round to 2100,
  // but the refund is capped at the 2000 that was paid, which leaves 0 for the second.
  expect(refundsOf(bill, 'DownToRupee', oneByOne, 'NearestRupee')).toEqual([
    [2060, 2000],
    [10, 0],
  ]);
});
