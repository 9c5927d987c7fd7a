/*
 * Sends requests to a pharmacy that is opened anew for each test, and compares what the reports
 * answer with what the test has just done. A test typically reads a report, then sells, posts or
 * edits something, or changes the stored state directly, and reads the report again. Printed
 * registers arrive as HTML and lists as CSV, so the tests cut the text into tables, rows and
 * columns and look for words in them. The branch is kothrud throughout, and most spans run up to
 * TODAY.
 */
import { addDays } from '@/format/dates';

import { SHOWCASE } from '../demo/showcase';
import { billedLine, typedBill } from '../purchasing/testBill';
import { openTestPharmacy } from '../testPharmacy';

/**
 * The span ends on this day, so the reports find a sale made in a test only if the pharmacy's
 * clock stands between 1 and 10 March.
 */
const TODAY = '2026-03-10';
const SPAN = `branchId=kothrud&from=2026-03-01&to=${TODAY}`;

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

/**
 * Gives the body without looking at the status, so a refused request shows itself only in the
 * expectations that follow.
 */
const read = async (path: string, as = 'owner') =>
  (await pharmacy.ask('GET', `/reports/${path}`, { as, branch: 'kothrud' })).body;

/**
 * Looks in the state at each call, so a product that was edited comes back with its present
 * version. The result is undefined when no product has the name.
 */
const productNamed = (name: string) => pharmacy.state.products.where({ name })[0];

/** Sells a strip for cash. */
async function sell(name: string, prescription: object | null = null, customerId: string | null = null) {
  const { id: productId, packs = [] } = productNamed(name) ?? {};
  const line = { productId, packId: packs[0]?.id, quantity: 1, batchId: null, discountPercent: null };
  const sale = { branchId: 'kothrud', customerId, lines: [line], prescription, notes: null };
  // The quote comes first because the bill must state its price twice, in the payment and as
  // expectedPayable. Both requests send the same sale, so they speak of the same price.
  const { payable } = (await pharmacy.ask('POST', '/sales/quote', { as: 'cashier', body: sale })).body;
  const payment = { paymentMethodId: 'nirogdhara-cash', amount: payable, reference: null, tendered: null };
  // The idempotency key is the same at each call, and such a key marks a repeat of one request, so
  // a test here sells no more than once.
  const { body } = await pharmacy.ask('POST', '/sales/invoices', {
    as: 'cashier',
    body: { ...sale, payments: [payment], expectedPayable: payable },
    headers: { 'idempotency-key': 'sale-number-1' },
  });
  return body;
}

it('writes a strip of a registered medicine into its register, with who took and who prescribed it', async () => {
  const prescription = {
    patientName: 'Baban Wagle',
    doctorName: 'Dr Anagha  Sohoni',
    doctorRegistrationNumber: 'MMC-48213',
  };
  const registerOf = (kind: string) => read(`controlled-register/print/html?${SPAN}&kind=${kind}`);
  const before = await read(`doctors?${SPAN}`);
  const { number, payable } = await sell(SHOWCASE.registered, prescription);
  // The sale left the batch open with batchId null, so the batch number is taken from the stored
  // bill.
  const [line] = pharmacy.state.invoices.where({ number })[0]?.lines ?? [];

  const [row] = (await registerOf('ScheduleH1'))
    .split('<tr>')
    .filter((text: string) => text.includes(number));
  for (const said of [SHOWCASE.registered, line?.batchNumber, '10 tablets', 'Baban Wagle', 'MMC-48213']) {
    expect(row).toContain(said);
  }
  expect(await registerOf('ScheduleX')).not.toContain(number);

  // The same doctor, however the name was typed.
  const after = await read(`doctors?${SPAN}`);
  // The name was typed with two spaces, yet no row is added: the bill joins the row that already
  // has this registration number.
  expect(after).toHaveLength(before.length);
  const ofSohoni = (rows: { registrationNumber: string; bills: number; value: number }[]) =>
    rows.find(({ registrationNumber }) => registrationNumber === 'MMC-48213');
  expect(ofSohoni(after)?.bills).toBe((ofSohoni(before)?.bills ?? 0) + 1);
  // Values are rupees with fractions, whose sums can differ in the last binary digits, so they are
  // compared to two decimals.
  expect(ofSohoni(after)?.value).toBeCloseTo((ofSohoni(before)?.value ?? 0) + payable);
});

it('keeps a page for a narcotic, with its maker, where the patient lives and what was left each time', async () => {
  // The patient needs an address, because its first line is looked for in the register.
  const customer = pharmacy.state.customers.find(({ address }) => address !== null);
  const prescription = {
    patientName: customer?.name,
    doctorName: 'Dr Wasim Attar',
    doctorRegistrationNumber: 'MMC-51774',
  };
  const { number } = await sell(SHOWCASE.narcotic, prescription, customer?.id);
  const page = (await read(`controlled-register/print/html?${SPAN}&kind=Narcotic`))
    .split('<table>')
    .find((table: string) => table.includes(`${SHOWCASE.narcotic} · Mfr Nirjhari Generics`));
  // The text before the first row is dropped and two more rows are skipped. The third row is the
  // opening stock and the fourth the first movement, which has to be this sale: 1,200 tablets less
  // the 10 of a strip leave 1,190.
  const [, , opening, sold] = page.split('<tr>').slice(1);
  expect(opening).toContain('1,200 tablets');
  for (const said of [number, '10 tablets', customer?.address?.line1, 'MMC-51774', '1,190 tablets']) {
    expect(sold).toContain(said);
  }
});

it('keeps in a register what moved while the medicine stood there', async () => {
  const registerOf = (kind: string, span = SPAN) =>
    read(`controlled-register/print/html?${span}&kind=${kind}`);
  const february = () => registerOf('Narcotic', 'branchId=kothrud&from=2026-02-01&to=2026-02-28');
  // Sends the whole product with the change laid over it and the version it has now, so it reads
  // the product afresh each time. The clock moves a minute before and after, so that an edit and a
  // sale do not share a moment and their order is plain.
  const edit = async (change: object) => {
    const product = productNamed(SHOWCASE.narcotic);
    const body = { product: { ...product, ...change }, version: product?.version };
    pharmacy.clock.now += 60_000;
    await pharmacy.ask('PUT', `/catalog/products/${product?.id}`, { as: 'owner', body });
    pharmacy.clock.now += 60_000;
  };
  const prescription = {
    patientName: 'Baban Wagle',
    doctorName: 'Dr Wasim Attar',
    doctorRegistrationNumber: '1',
  };
  const printed = await february();

  // Somebody takes it for a medicine of Schedule X, and corrects that.
  await edit({ schedule: 'ScheduleX', isNarcotic: false });
  // Sold while the product is in Schedule X and no narcotic, so the bill belongs in that register
  // and not among the narcotics.
  const { number: wrong } = await sell(SHOWCASE.narcotic, prescription);
  expect(await february()).toBe(printed);
  expect(await registerOf('Narcotic')).not.toContain(wrong);
  expect(await registerOf('ScheduleX')).toContain(wrong);
  // Leaving Schedule X does not take the sale out of its register, as it was made while the
  // medicine stood there.
  await edit({ schedule: 'ScheduleH', isNarcotic: false });
  expect(await registerOf('ScheduleX')).toContain(wrong);
  // Once the product is a narcotic again, its register has this sale too, so the tablets sold in
  // between are not missing from it.
  await edit({ isNarcotic: true });
  expect(await registerOf('Narcotic')).toContain(wrong);
});

it('leaves a register as it was printed when a bill of that month is entered later', async () => {
  const february = () =>
    read('controlled-register/print/html?branchId=kothrud&from=2026-02-01&to=2026-02-28&kind=Narcotic');
  const printed = await february();
  const lines = [billedLine(pharmacy.state, SHOWCASE.narcotic, { mrp: 62 })];
  const bill = typedBill(pharmacy.state, { supplierInvoiceDate: '2026-02-27', lines });
  // With an empty path this enters the bill; with its id and /post it posts it.
  const ask = (path: string, body: object) =>
    pharmacy.ask('POST', `/purchasing/receipts${path}`, { as: 'owner', branch: 'kothrud', body });
  const { id } = (await ask('', bill)).body;
  // The status is checked because a bill that was not posted would leave February unchanged as
  // well.
  expect((await ask(`/${id}/post`, { acceptWarnings: true })).status).toBe(200);
  expect(await february()).toBe(printed);
  const march = await read(`controlled-register/print/html?${SPAN}&kind=Narcotic`);
  // [^] also matches line breaks and the dot does not, so the bill's number and date must share a
  // line while the rest may follow further on. The bill is listed in March under its own February
  // date, and the 1,200 tablets from the start of the month have grown by 120.
  expect(march).toMatch(/MD\/9001.*of 27 Feb 2026[^]*Drug licence[^]*1,320 tablets/);
});

it('says the same of what was sold in the list of items and among the best sellers', async () => {
  const [best] = await read(`top-products?${SPAN}&sortBy=value&limit=1`);
  const csv: string = await read(`items-sold.csv?${SPAN}`);
  const row = csv
    .split('\r\n')
    .find((line) => line.startsWith(best.name))
    ?.split(',');
  // Counted from the end, so commas in earlier columns do not matter. The second of the four holds
  // text, which Number turns into NaN, and toEqual takes NaN as equal to NaN.
  expect(row?.slice(-4).map(Number)).toEqual([best.unitsSold, NaN, best.invoices, best.salesValue]);
  expect(await read(`items-sold/print/html?${SPAN}`)).toContain(best.name);

  // A bill from which all of it came back has sold none.
  const { invoices } = pharmacy.state;
  const bills = invoices.where({ branchId: 'kothrud', status: 'Posted' });
  // The last such bill is taken. It has to lie within the span, or the count below would not fall.
  const bill = bills.findLast(({ lines }) => lines.some(({ productId }) => productId === best.productId));
  const lines = bill?.lines.map((line) => ({ ...line, returnedUnits: line.baseUnits }));
  invoices.change(bill?.id ?? '', { lines });
  // The first row is read again without a look at its name, so the product must still lead after
  // losing this bill.
  const [{ invoices: left }] = await read(`top-products?${SPAN}&sortBy=value&limit=1`);
  expect(left).toBe(best.invoices - 1);
});

it('finds what nobody has bought, but nothing that has only just come in', async () => {
  const slow = await read('slow-stock?branchId=kothrud&days=60');
  // 60 days before 10 March 2026 is 9 January. Dates written year first can be compared as text.
  const since = addDays(TODAY, -60);
  // The check with every would also pass on an empty list, so the list must first be shown to hold
  // something.
  expect(slow.items.length).toBeGreaterThan(0);
  expect(
    slow.items.every(({ lastSold }: { lastSold: string | null }) => !lastSold || lastSold <= since),
  ).toBe(true);

  const { adjustments, receipts, stock } = pharmacy.state;
  // Tells whether a receipt has the product, in whatever branch. The two items picked with it came
  // in by different ways, and each way is then given a recent date.
  const isBought = ({ productId }: { productId: string }) =>
    receipts.find(({ lines }) => lines.some((line) => line.productId === productId)) !== undefined;
  const first = slow.items.find(isBought);
  const opened = slow.items.find((item: { productId: string }) => !isBought(item));
  // A stored adjustment serves as the pattern. Its id, reason, time and lines are replaced, so
  // that the stock of this product counts as opened today.
  adjustments.put({
    ...adjustments.where({ branchId: 'kothrud', status: 'Approved' })[0]!,
    id: 'opening',
    reason: 'OpeningStock',
    decidedAt: `${TODAY}T06:00:00Z`,
    lines: stock
      .where({ branchId: 'kothrud', productId: opened.productId })
      .map((row) => ({ ...row, newBatch: null, note: null })),
  });
  // Each posted receipt of the branch that has the product is moved to yesterday, 9 March, not
  // just the latest one.
  for (const { id, lines } of receipts.where({ branchId: 'kothrud', status: 'Posted' })) {
    const hasIt = lines.some(({ productId }) => productId === first.productId);
    if (hasIt) receipts.change(id, { supplierInvoiceDate: addDays(TODAY, -1) });
  }
  const names = (await read('slow-stock?branchId=kothrud&days=60')).items.map(
    ({ name }: { name: string }) => name,
  );
  expect(names).not.toContain(first.name);
  expect(names).not.toContain(opened.name);
});

it('keeps what stock has cost from those who may not see money', async () => {
  const { state } = pharmacy;
  // Batches without a cost get half their MRP, so that the value at cost has something to add up.
  // Known costs stay.
  for (const batch of state.batches.all())
    state.batches.change(batch.id, { cost: batch.cost ?? batch.mrp / 2 });
  const path = 'slow-stock?branchId=kothrud&days=90';
  expect((await read(path)).valueAtCost).toBeGreaterThan(0);
  // This role has reports.view but not reports.financial, and it replaces the roles the cashier
  // had. The route therefore opens, the cost comes as null, and the value at MRP is still a
  // number.
  state.roles.put({ ...state.roles.all()[0]!, id: 'reader', permissions: ['reports.view'] });
  state.users.change('cashier', { roles: [{ roleId: 'reader', branchId: 'kothrud' }] });
  expect(await read(path, 'cashier')).toMatchObject({ valueAtCost: null, valueAtMrp: expect.any(Number) });
});
