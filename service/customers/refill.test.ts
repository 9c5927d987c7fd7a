/*
 * Tests which customers are reminded of a refill and which count as having stopped. The first test
 * gives made-up bills to findRefills with a fixed day; the others change the records of a test
 * pharmacy and read the refills route, so that returns, product changes, makers and strengths take
 * part too. Most bills are written as days before that fixed day, which makes the gaps between
 * purchases easy to follow.
 */
import type { RefillDue } from '@/features/customers/refills/refill';
import { addDays } from '@/format/dates';

import { findRefills, purchasesOn } from './refill';
import type { Invoice } from '../sales/salesInvoice';
import { sameMedicines } from '../substitutes/composition';
import { openTestPharmacy } from '../testPharmacy';

/**
 * The route tests date their bills and returns by this day too, so it has to agree with the clock
 * of the test pharmacy.
 */
const TODAY = '2026-03-10';

/** Bills so many days ago, each with the same medicine. */
const bills = (medicine: string, ...daysAgo: number[]) =>
  daysAgo.map((days) => ({
    status: 'Posted',
    invoiceDate: addDays(TODAY, -days),
    lines: [{ productId: medicine, productName: medicine, baseUnits: 10, returnedUnits: 0 }],
  })) as Invoice[];

/** Bills like those, of which everything came back. */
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
      // She gets the rest of it on the next day.
      of('shabnam', ...bills('Glimepiride', 89, 88, 59, 58, 29, 28)),
      of('joseph', ...bills('Atorvastatin', 110, 80, 50)),
    ],
    TODAY,
  );
  // Telmisartan was last bought 32 days ago with a gap of 30, so it was due on the 8th;
  // yesterday's returned bill does not count. Metformin follows in 2 days. Ramipril has gaps of
  // 30, 120 and 30, with a median of 30. For Glimepiride the gaps of 1 day are passed over, and 29
  // days after the last purchase is tomorrow. Amlodipine was bought only twice, and Losartan has
  // 25 days left.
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
    {
      customerId: 'shabnam',
      dueOn: '2026-03-11',
      items: [{ productId: 'Glimepiride', productName: 'Glimepiride' }],
    },
  ]);
  // Last bought 50 days ago with a gap of 30, it is 20 days late, more than the 14 that still
  // count as due.
  expect(stopped).toMatchObject([{ customerId: 'joseph', dueOn: '2026-02-18' }]);
});

it('reminds nobody of a medicine that came back because the doctor had changed it', async () => {
  const { ask, close, state } = await openTestPharmacy();
  const refillsDue = async (): Promise<RefillDue[]> =>
    (await ask('GET', '/customers/refills-due', { as: 'owner' })).body;
  const [{ customerId, items }] = (await refillsDue()) as [RefillDue];
  const [note] = state.salesReturns.all();
  const [bill] = state.invoices.where({ customerId });
  // The return is dated today, and a medicine stays on the list only if it was bought on a later
  // day. The bill ties the note to the customer.
  state.salesReturns.put({
    ...note!,
    id: 'changed',
    reason: 'PrescriptionChanged',
    invoiceId: bill!.id,
    returnDate: TODAY,
    lines: [{ ...note!.lines[0]!, productId: items[0]!.productId }],
  });
  const stillDue = (await refillsDue()).find((due) => due.customerId === customerId)?.items ?? [];
  expect(stillDue).toEqual(items.slice(1));
  await close();
});

it('reminds of what is still sold, by its present name', async () => {
  const { ask, close, state } = await openTestPharmacy();
  const itemsDue = async () =>
    ((await ask('GET', '/customers/refills-due', { as: 'owner' })).body as RefillDue[]).flatMap(
      ({ items }) => items,
    );
  const [{ productId } = { productId: '' }] = await itemsDue();
  state.products.change(productId, { name: 'Nirvaq 250' });
  // The bills still carry the old name, so the new one has to come from the product.
  expect(await itemsDue()).toContainEqual({ productId, productName: 'Nirvaq 250' });
  state.products.change(productId, { isActive: false });
  expect(JSON.stringify(await itemsDue())).not.toContain(productId);
  await close();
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
  // Joined with the first item, this purchase makes today the last day for both, which moves the
  // next refill a whole gap ahead.
  state.invoices.put({ ...bill!, id: 'today', invoiceDate: TODAY, lines: [line] });

  const stillDue = (await refillsDue()).find((due) => due.customerId === customerId)?.items ?? [];
  expect(stillDue).toEqual(items.slice(1));
  await close();
});

// In the first case the stronger was bought once since the last weaker one, 60 days ago, and not
// at all between 90 and 60 days ago. One against none drops the weaker, and its days pass to the
// stronger, which would otherwise have a single purchase and not count as regular. Bought in turn,
// it is one against one, and both stay.
it.each([
  { who: 'has moved to another strength', weaker: [120, 90, 60], stronger: [30], reminded: ['stronger'] },
  {
    who: 'buys two strengths in turn',
    weaker: [90, 60, 30],
    stronger: [88, 58, 28],
    reminded: ['weaker', 'stronger'],
  },
  {
    who: 'takes one of them more often',
    weaker: [90, 60, 30],
    stronger: [85, 75, 65, 55, 45, 35, 25, 15, 5],
    reminded: ['weaker'],
  },
  { who: 'has moved back', weaker: [180, 60, 30], stronger: [150, 120, 90], reminded: ['weaker'] },
])('reminds who $who of $reminded', async ({ weaker, stronger, reminded }) => {
  const { ask, close, state } = await openTestPharmacy();
  const [customer] = state.customers.all();
  const [sample] = state.invoices.all();
  state.invoices.where({ customerId: customer!.id }).forEach(({ id }) => state.invoices.remove(id));
  const buy = (id: string, name: string, days: number[]) => {
    // With neither a generic name nor a composition, the two strengths are matched by their names
    // without the numbers.
    state.products.put({ ...state.products.all()[0]!, id, name, genericName: null, composition: null });
    for (const daysAgo of days) {
      state.invoices.put({
        ...sample!,
        id: `${id}-${daysAgo}`,
        customerId: customer!.id,
        invoiceDate: addDays(TODAY, -daysAgo),
        lines: [{ ...sample!.lines[0]!, productId: id, productName: name }],
      });
    }
  };
  buy('weaker', 'AMLONG 2.5MG TAB', weaker);
  buy('stronger', 'AMLONG 5 TAB', stronger);

  const refills: RefillDue[] = (await ask('GET', '/customers/refills-due', { as: 'owner' })).body;
  const items = refills.find(({ customerId }) => customerId === customer!.id)?.items ?? [];
  // In the third case the stronger was bought 3 times in the last 30 days and 3 times in the 30
  // before, so the weaker stays; the stronger itself is due in 5 days, beyond the 3 days of
  // notice.
  expect(items.map(({ productId }) => productId)).toEqual(reminded);
  await close();
});
