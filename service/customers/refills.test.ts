/*
 * Checks how refillsFrom sorts customers into due and stopped, with bills dated back from a fixed
 * day so that the result does not depend on the clock.
 */
import { addDays } from '@/format/days';

import { refillsFrom } from './refills';
import type { Invoice } from '../sales/invoice';

const TODAY = '2026-03-10';

/** Bills of one customer so many days ago, each with the same medicine. */
const bills = (customerId: string, medicine: string, ...daysAgo: number[]) =>
  daysAgo.map((days) => ({
    customerId,
    status: 'Posted',
    invoiceDate: addDays(TODAY, -days),
    lines: [{ productId: medicine, productName: medicine }],
  })) as Invoice[];

it('reminds of what was bought three times when the usual gap is over, and knows who stays away', () => {
  // Amlodipine was bought on two days, one short of regular. Losartan was last bought 5 days ago
  // with a gap of 30, so it is due in 25 days, beyond the 3 days ahead.
  const { due, stopped } = refillsFrom(
    [
      ...bills('sunanda', 'Metformin', 88, 58, 28),
      ...bills('sunanda', 'Telmisartan', 92, 62, 32),
      ...bills('prakash', 'Amlodipine', 50, 20),
      ...bills('lata', 'Losartan', 65, 35, 5),
      ...bills('joseph', 'Atorvastatin', 110, 80, 50),
    ],
    TODAY,
  );
  // Telmisartan, bought 32 days ago, was due 2 days ago; Metformin is due in 2 days. The earlier
  // one comes first and gives the customer's dueOn.
  expect(due).toEqual([
    {
      customerId: 'sunanda',
      dueOn: '2026-03-08',
      items: [
        { productId: 'Telmisartan', productName: 'Telmisartan' },
        { productId: 'Metformin', productName: 'Metformin' },
      ],
    },
  ]);
  // Last bought 50 days ago with a gap of 30, so due 20 days ago: past the limit of 14.
  expect(stopped).toMatchObject([{ customerId: 'joseph', dueOn: '2026-02-18' }]);
});
