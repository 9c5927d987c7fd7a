/*
 * Tests the GST returns against the other reports built from the same bills, and against a few
 * bills whose tax is easy to work out by hand. All tests share one pharmacy, so what one leaves
 * behind is there for the next. The bills added for March stay, while the changes that touch
 * February are undone, because later tests read that month again.
 */
import type { ProfitReport } from '@/features/reports/accounts/accountBook';
import type { GstAmounts, Gstr3bReport } from '@/features/reports/gstReturns/gstReturns';

import { sumInPaise } from '../../money/amounts';
import { openTestPharmacy } from '../../testPharmacy';
import type { Gstr1 } from '../gstReturns/gstr1';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeAll(async () => {
  pharmacy = await openTestPharmacy();
});
afterAll(() => pharmacy.close());

const owner = { as: 'owner', branch: 'kothrud' };
const get = async (path: string) => (await pharmacy.ask('GET', path, owner)).body;
/**
 * The path must end in "?" or "&", as the registration and month are added straight after it.
 */
const gst = (path: string, month: string) => get(`/reports/gst/${path}registrationId=gst-27&month=${month}`);
const gstr1 = (month: string): Promise<Gstr1> => gst('gstr1?', month);
const gstr3b = (month: string): Promise<Gstr3bReport> => gst('gstr3b?', month);
/**
 * Adds up in paise, so that totals can be compared exactly without the rounding errors of
 * fractional rupees.
 */
const taxableOf = (rows: { amounts: GstAmounts }[]) => sumInPaise(rows.map(({ amounts }) => amounts.taxable));

it("reports to the paisa what the month's bills of all branches say, less what came back", async () => {
  const { b2b, b2cs, b2cl, cdnr, cdnur, exempt, hsn } = await gstr1('2026-02');
  const { outwardTaxable, outwardNilExempt, outwardNonGst } = await gstr3b('2026-02');
  const notTaxed = sumInPaise(exempt.flatMap((row) => [row.nilRated, row.exempt, row.nonGst]));
  // Credit notes for businesses and large bills have tables of their own and are subtracted here.
  // Those for everybody else already lower b2cs, so they must not be taken off again.
  const taxed = taxableOf(b2b) + taxableOf(b2cs) + taxableOf(b2cl) - taxableOf(cdnr) - taxableOf(cdnur);
  expect(sumInPaise([outwardTaxable.taxable])).toBe(taxed);
  expect(sumInPaise([outwardNilExempt, outwardNonGst])).toBe(notTaxed);
  // The HSN table covers taxed and untaxed goods alike, and has to reach the same total by another
  // way.
  expect(taxableOf(hsn)).toBe(taxed + notTaxed);

  const sold = await Promise.all(
    ['kothrud', 'baner', 'hadapsar'].map(async (branch): Promise<number> => {
      const span = `branchId=${branch}&from=2026-02-01&to=2026-02-28`;
      return ((await get(`/reports/profit?${span}`)) as ProfitReport).netSales;
    }),
  );
  // The profit report is per branch and the return per registration, so the three branches
  // together must match it.
  expect(taxed + notTaxed).toBe(sumInPaise(sold));
});

it('tells businesses, large bills to another state and everybody else apart, each with its credit notes', async () => {
  const { state, clock } = pharmacy;
  // A real bill without a customer is the pattern for the new ones, which then differ only in what
  // each case needs.
  const [bill] = state.invoices.where({ branchId: 'kothrud', status: 'Posted', customerId: null });
  const { lines } = bill!;
  // The net price includes the tax: 105 at 5% is 100 taxable and 5 tax.
  const line = { ...lines[0]!, net: 105, ratePercent: 5, baseUnits: 10, returnedUnits: 0 };
  const today = '2026-03-10';
  const put = (id: string, changes: object) =>
    state.invoices.put({
      ...bill!,
      id,
      number: `X/${id}`,
      invoiceDate: today,
      customerId: 'b-3',
      lines: [line],
      deliveryCharge: 0,
      ...changes,
    });
  // The bills below are dated on the pharmacy's own today. Should its clock start elsewhere, this
  // fails here and not in some table further down.
  expect(clock.now).toBe(Date.parse(`${today}T09:00:00Z`));
  const before = await gstr1('2026-03');
  const gstin = state.customers.get('b-1')!.gstin;
  // A business bill with two rates. The delivery charge joins the goods of its rate: 118 holds 100
  // taxable and 59 holds 50, so the 18% row has 150 and a tax of 27, half of it central and half
  // state.
  put('1', {
    customerGstin: gstin,
    lines: [line, { ...line, net: 118, ratePercent: 18 }],
    deliveryCharge: 59,
    deliveryRatePercent: 18,
    deliverySac: '996813',
  });
  // One paisa above the limit of 100,000 puts this bill among the large ones to another state. The
  // next one, at exactly 100,000, stays among the small.
  put('2', { supplyType: 'InterState', payable: 100_000.01 });
  // Lives here now, but the bill stays one to Goa.
  put('3', { supplyType: 'InterState', payable: 100_000, customerId: 'c-1', customerStateCode: '30' });
  // A cancelled bill must appear in the count of documents but in no table of supplies, and the
  // same goes for its credit note.
  put('4', { status: 'Cancelled', customerGstin: gstin });
  const note = { branchId: 'kothrud', returnDate: today, refund: 10.5, supplyType: 'IntraState' } as const;
  const [known] = state.salesReturns.where({ branchId: 'kothrud' });
  // 10.5 at 5% is 10 taxable and 0.5 tax.
  const noteLine = { ...known!.lines[0]!, net: 10.5, ratePercent: 5, units: 1 };
  for (const invoiceId of ['1', '2', '3', '4']) {
    state.salesReturns.put({
      ...note,
      id: invoiceId,
      invoiceId,
      number: `CN/${invoiceId}`,
      lines: [noteLine],
    } as never);
  }

  const after = await gstr1('2026-03');
  // Gives just the rows that are new since before, which works as long as new rows come after the
  // ones that were there.
  const added = (table: 'b2b' | 'b2cl' | 'cdnr' | 'cdnur') =>
    after[table]
      .slice(before[table].length)
      .map(({ number, ratePercent, place, amounts }) => [number, ratePercent, place, amounts.taxable]);
  expect(
    after.b2b
      .filter(({ number }) => number === 'X/1')
      .map(({ ratePercent, amounts }) => [ratePercent, amounts]),
  ).toEqual([
    [5, { taxable: 100, igst: 0, cgst: 2.5, sgst: 2.5, cess: 0 }],
    [18, { taxable: 150, igst: 0, cgst: 13.5, sgst: 13.5, cess: 0 }],
  ]);
  // To another state the whole tax of 5 is integrated tax, not split into two halves.
  expect(after.b2cl.map(({ number, place, amounts }) => [number, place, amounts.igst])).toEqual([
    ['X/2', '30', 5],
  ]);
  expect(added('cdnr')).toEqual([['CN/1', 5, '27', 10]]);
  expect(added('cdnur')).toEqual([['CN/2', 5, '30', 10]]);
  // 100 from bill 3 less 10 from its credit note, which has no row of its own.
  expect(after.b2cs.find(({ place }) => place === '30')?.amounts.taxable).toBe(90);
  // Note 4 counts as cancelled because its bill is, though nothing on the note says so.
  expect(after.documents.filter(({ from }) => /^(X|CN)\//.test(from ?? ''))).toEqual([
    { nature: 'Invoices', from: 'X/1', to: 'X/4', total: 4, cancelled: 1 },
    { nature: 'Credit notes', from: 'CN/1', to: 'CN/4', total: 4, cancelled: 1 },
  ]);
  const inHindi = await pharmacy.ask('GET', '/reports/gst/gstr1?registrationId=gst-27&month=2026-03', {
    ...owner,
    headers: { 'accept-language': 'hi' },
  });
  expect(inHindi.body.documents[0].nature).toBe('बिल');
});

it('gives back the tax of the purchase register, less that of what went back to suppliers', async () => {
  const { netInputTaxCredit } = await gstr3b('2026-02');
  const register: string = await get(
    '/reports/purchase-register.csv?branchId=kothrud&from=2026-02-01&to=2026-02-28',
  );
  // Makes sure that the month holds a debit note with a negative amount; without one, the sum
  // below wouldn't test what went back.
  expect(register).toMatch(/,Debit note,PRKTD.*,-[\d.]+\r/);
  // Drops the heading and the empty piece after the last line break. The column is counted from
  // the end, so commas within earlier cells don't shift it.
  const centralTax = register
    .split('\r\n')
    .slice(1, -1)
    .map((line) => Number(line.split(',').at(-5)));
  expect(sumInPaise([netInputTaxCredit.cgst])).toBe(sumInPaise(centralTax));

  // The branch gets another number in March: what it has bought in February stays where it was.
  const { gstin } = pharmacy.state.branches.get('kothrud')!;
  pharmacy.state.branches.change('kothrud', { gstin: null });
  expect((await gstr3b('2026-02')).netInputTaxCredit).toEqual(netInputTaxCredit);
  // Put back because later tests ask for this registration again.
  pharmacy.state.branches.change('kothrud', { gstin });
});

// The pharmacy's clock stands in March 2026, so April is a month to come. The other cases are a
// month in the wrong form, an unknown registration and a section that doesn't exist.
it.each([
  ['gstr1?registrationId=gst-27&month=2026-04', 'gst_report.month_future'],
  ['gstr1?registrationId=gst-27&month=March', 'validation_failed'],
  ['gstr1?registrationId=gst-99&month=2026-02', 'gst_registration.not_found'],
  ['gstr1.csv?registrationId=gst-27&month=2026-02&section=all', 'gst_report.section_invalid'],
])('refuses %s', async (path, code) => {
  expect((await get(`/reports/gst/${path}`)).code).toBe(code);
});

it('writes places and headings as the template of the tax office does', async () => {
  const { invoices } = pharmacy.state;
  const sold = invoices.where({ branchId: 'kothrud', invoiceDate: '2026-02-03', status: 'Posted' });
  // Three February bills become sales to other states, one for each place whose spelling is
  // checked.
  for (const [index, customerStateCode] of ['01', '26', '31'].entries()) {
    invoices.change(sold[index]?.id ?? '', { customerStateCode, supplyType: 'InterState' });
  }
  const places = await gst('gstr1.csv?section=b2cs&', '2026-02');
  expect(places).toContain(',01-Jammu & Kashmir,');
  expect(places).toContain(',26-Dadra & Nagar Haveli & Daman & Diu,');
  // Expected letter for letter: this spelling is the template's, and the more usual one would
  // fail.
  expect(places).toContain(',31-Lakshdweep,');
  expect(await gst('gstr1.csv?section=exempt&', '2026-02')).toContain(
    'Description,Nil Rated Supplies,Exempted(other than nil rated/non GST supply),Non-GST Supplies\r\n',
  );
  // Writes the bills back as they were read before the change, so that February's figures are
  // whole again for the next test.
  for (const bill of sold) invoices.put(bill);
});

it('exports every table, and answers only who may see GST in the whole business', async () => {
  const csv = (section: string) => gst(`gstr1.csv?section=${section}&`, '2026-02');
  expect(await csv('b2cs')).toMatch(/\r\nOE,27-Maharashtra,,5,[\d.]+,0,\r\n/);
  // One file holds two HSN tables, for businesses and for others. It is cut at the second heading
  // so that each is checked by itself.
  const [toBusinesses = '', toOthers = ''] = (await csv('hsn')).split('hsn(b2c)');
  for (const table of [toBusinesses, toOthers]) {
    const [, total, taxable, cgst, sgst] =
      /\r\n30049099,"Other medicaments, packed.*",TBS-TABLETS,\d+,([\d.]+),5,([\d.]+),0,([\d.]+),([\d.]+),0/.exec(
        table,
      ) ?? [];
    // In each row the total must be the taxable value plus both halves of the tax, to the paisa.
    expect(sumInPaise([taxable, cgst, sgst].map(Number))).toBe(sumInPaise([Number(total)]));
  }
  // Capsules and vials are both numbers to the tax office, which takes each code, unit and rate only once in each table.
  const { hsn } = await gstr1('2026-02');
  // Amounts and units are taken off, and what remains identifies a row. If two rows were alike in
  // that, the set would be smaller than the list.
  const kinds = hsn.map(({ amounts, units, ...kind }) => JSON.stringify(kind));
  expect(new Set(kinds).size).toBe(kinds.length);
  expect(await csv('docs')).toContain('Invoices for outward supply');
  const path = '/reports/gst/gstr1?registrationId=gst-27&month=2026-02';
  // A manager at one branch is turned away, since the return tells about the others too.
  expect((await pharmacy.ask('GET', path, { as: 'manager', branch: 'kothrud' })).status).toBe(403);
});
