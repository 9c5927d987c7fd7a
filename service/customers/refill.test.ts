import type { RefillDue } from '@/features/customers/refills/refill';
import { addDays } from '@/format/dates';

import { findRefills, purchasesOn } from './refill';
import type { Invoice } from '../sales/salesInvoice';
import { sameMedicines } from '../substitutes/composition';
import { openTestPharmacy } from '../testPharmacy';

const TODAY = '2026-03-10';

/** Bills so many days ago, each with the same medicine. */
const bills = (medicine: string, ...daysAgo: number[]) =>
  daysAgo.map((days) => ({
    status: 'Posted',
    invoiceDate: addDays(TODAY, -days),
    lines: [{ productId: medicine, productName: medicine, baseUnits: 10, returnedUnits: 0 }],
  })) as Invoice[];

/** The same when all of it came back. */
const mistakes = (medicine: string, ...daysAgo: number[]) =>
  bills(medicine, ...daysAgo).map((bill) => ({
    ...bill,
    lines: bill.lines.map((line) => ({ ...line, returnedUnits: line.baseUnits })),
  }));

const of = (customerId: string, ...invoices: Invoice[]) => ({ customerId, bought: purchasesOn(invoices) });

it('reminds of what was bought three times when the usual gap is over, and knows who stays away', () => {
  const { due, stopped } = findRefills(
    [
      of(
        'sunanda',
        ...bills('Metformin', 88, 58, 28),
        ...bills('Telmisartan', 92, 62, 32),
        ...mistakes('Telmisartan', 1),
      ),
      of('prakash', ...bills('Amlodipine', 50, 20)),
      of('noorjahan', ...bills('Ramipril', 210, 180, 60, 30)),
      of('lata', ...bills('Losartan', 65, 35, 5)),
      of('joseph', ...bills('Atorvastatin', 110, 80, 50)),
    ],
    TODAY,
  );
  expect(due).toEqual([
    {
      customerId: 'sunanda',
      dueOn: '2026-03-08',
      items: [
        { productId: 'Telmisartan', productName: 'Telmisartan' },
        { productId: 'Metformin', productName: 'Metformin' },
      ],
    },
    {
      customerId: 'noorjahan',
      dueOn: TODAY,
      items: [{ productId: 'Ramipril', productName: 'Ramipril' }],
    },
  ]);
  expect(stopped).toMatchObject([{ customerId: 'joseph', dueOn: '2026-02-18' }]);
});

it('reminds nobody who has just got the same medicine from another maker', async () => {
  const { ask, close, state } = await openTestPharmacy();
  const refillsDue = async (): Promise<RefillDue[]> =>
    (await ask('GET', '/customers/refills-due', { as: 'owner' })).body;
  const { customerId, items } = (await refillsDue()).find((due) => due.customerId.startsWith('c-'))!;
  const [item] = items;
  const [other] = sameMedicines(state, state.products.get(item!.productId)!);
  const [bill] = state.invoices.where({ customerId });
  const line = { ...bill!.lines[0]!, productId: other!.id, productName: other!.name };
  state.invoices.put({ ...bill!, id: 'today', invoiceDate: TODAY, lines: [line] });

  const stillDue = (await refillsDue()).find((due) => due.customerId === customerId)?.items ?? [];
  expect(stillDue).toEqual(items.slice(1));
  await close();
});

it('reminds of the strength that a customer has moved to', async () => {
  const { ask, close, state } = await openTestPharmacy();
  const [weaker, stronger] = ['2.5', '5'].map(
    (strength) => state.products.where({ name: `Amlodipine ${strength} mg Tablets` })[0]!,
  );
  const [customer] = state.customers.all();
  const [sample] = state.invoices.all();
  const buy = (product: typeof stronger, daysAgo: number) =>
    state.invoices.put({
      ...sample!,
      id: `${product!.id}-${daysAgo}`,
      customerId: customer!.id,
      invoiceDate: addDays(TODAY, -daysAgo),
      lines: [{ ...sample!.lines[0]!, productId: product!.id, productName: product!.name }],
    });
  state.invoices.where({ customerId: customer!.id }).forEach(({ id }) => state.invoices.remove(id));
  [120, 90, 60].forEach((daysAgo) => buy(weaker, daysAgo));
  buy(stronger, 30);

  const refills: RefillDue[] = (await ask('GET', '/customers/refills-due', { as: 'owner' })).body;
  expect(refills.find(({ customerId }) => customerId === customer!.id)?.items).toEqual([
    { productId: stronger!.id, productName: stronger!.name },
  ]);
  await close();
});
