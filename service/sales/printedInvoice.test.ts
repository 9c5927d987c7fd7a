/*
 * Sells through the routes of a test pharmacy and checks the text that the print route answers
 * with. The tests sell first, since a print is made from the stored invoice, and several then
 * change that record directly to reach rates, amounts or names that the plain sale doesn't have.
 * Every test opens its own pharmacy beforehand and closes it afterwards.
 */
import type { Invoice } from './salesInvoice';
import { SHOWCASE } from '../demo/showcase';
import { sumInPaise } from '../money/amounts';
import type { Gstr1 } from '../reports/gstReturns/gstr1';
import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

/**
 * Asks for a quote first, because posting needs the exact payable, both as the payment and as
 * `expectedPayable`. The changes are spread last, so a field given there replaces the default one
 * whole. The idempotency key is fixed: a test that needs a second sale must give it a key of its
 * own.
 */
async function sell(changes: object): Promise<Invoice> {
  const { id: productId, packs } = pharmacy.state.products.find(({ name }) => name === SHOWCASE.everyday)!;
  const line = { productId, packId: packs[0]?.id, quantity: 2, batchId: null, discountPercent: null };
  const body = { branchId: 'kothrud', customerId: null, lines: [line], prescription: null, notes: null };
  const sale = { ...body, ...changes };
  const { payable } = (await pharmacy.ask('POST', '/sales/quote', { as: 'cashier', body: sale })).body;
  const payments = [{ paymentMethodId: 'nirogdhara-cash', amount: payable, reference: null, tendered: null }];
  const { body: sold } = await pharmacy.ask('POST', '/sales/invoices', {
    as: 'cashier',
    body: { ...sale, payments, expectedPayable: payable },
    headers: { 'idempotency-key': 'sale-no-1' },
  });
  return pharmacy.state.invoices.get(sold.id)!;
}

async function printed({ id }: Invoice, kind: string): Promise<string> {
  // The kind may carry a query as well, as in `text?width=48`.
  const path = `/sales/invoices/${id}/print/${kind}`;
  return (await pharmacy.ask('GET', path, { as: 'owner', branch: 'kothrud' })).body;
}

/** The amount at the end of a receipt's line. */
function amountOf(receipt: string, label: string): number {
  // The greedy middle part leaves just the last number of the line to be captured. The label goes
  // into the pattern as it is, so special characters in it would act as regex syntax. When no line
  // fits, the result is NaN and not 0.
  return Number(receipt.match(new RegExp(`^ ?${label}.* ([\\d.]+)$`, 'm'))?.[1]);
}

it('sends a receipt printer no sign that it would obey', async () => {
  pharmacy.state.customers.change('b-3', { name: 'Panaji\u001bm\u0007 Clinic' });
  const receipt = await printed(await sell({ customerId: 'b-3' }), 'text?width=48');
  // Each control character has become one space: the one before "m", and the one after it, which
  // joins the space already in the name and so makes two.
  expect(receipt).toContain('Panaji m  Clinic\n');
  // A newline is a control character too, so the lookahead excuses it.
  expect(receipt).not.toMatch(/(?!\n)\p{Cc}/u);
});

it('gives a business of another state what it needs to claim the GST, which is the GST of the return', async () => {
  // The delivery charge brings a second rate into the bill, 18% beside the 5% of the goods.
  const bill = await sell({ customerId: 'b-3', deliveryCharge: 30 });
  const receipt = await printed(bill, 'text?width=48');
  for (const words of [
    'Nirogdhara Medicals Private Limited',
    'TAX INVOICE',
    'ORIGINAL FOR RECIPIENT',
    'Place of supply Goa (30)',
    'Mfr Nirjhari Generics',
    'HSN 300490 GST 5%',
    'SAC 996813 GST 18%',
    'Reverse charge: No',
    'Authorised signatory',
  ]) {
    expect(receipt).toContain(words);
  }
  // The listed amounts contain their GST, so together they must equal the taxable values plus the
  // IGST.
  const listed = [amountOf(receipt, '2 x Strip of 10 @'), amountOf(receipt, '1 @ 30.00')];
  const values = ['Taxable at 5%', 'Taxable at 18%'].map((label) => amountOf(receipt, label));
  const igst = ['IGST 5%', 'IGST 18%'].map((label) => amountOf(receipt, label));
  expect(sumInPaise(listed)).toBe(sumInPaise([...values, ...igst]));

  const { body } = await pharmacy.ask('GET', '/reports/gst/gstr1?registrationId=gst-27&month=2026-03', {
    as: 'owner',
  });
  // The return has a row for each rate of a bill, hence two rows for this one.
  const rates = (body as Gstr1).b2b.filter(({ number }) => number === bill.number);
  expect(rates.map(({ ratePercent, place, amounts }) => [ratePercent, place, amounts.taxable])).toEqual([
    [5, '30', values[0]],
    [18, '30', values[1]],
  ]);
  expect(sumInPaise(rates.map(({ amounts }) => amounts.igst))).toBe(sumInPaise(igst));
});

it('keeps the quantity apart from a pack that begins with a number, and has loose units multiply', async () => {
  const { id, lines } = await sell({});
  // 15 packs for 42 rupees make 2.80 each. Without the "x" the line would read "15 1 SACHET".
  const sachets = { saleUnitName: '1 SACHET', unitsPerSaleUnit: 1, baseUnits: 15, net: 42 };
  // Four tablets don't fill a strip of 15, so they are priced singly: 8.67 / 4 = 2.1675. Rounded
  // to 2.17, four of them would come to 8.68.
  const loose = { saleUnitName: 'Strip of 15', unitsPerSaleUnit: 15, baseUnits: 4, net: 8.67 };
  pharmacy.state.invoices.change(id, {
    lines: lines.flatMap((line) => [
      { ...line, ...sachets },
      { ...line, ...loose },
    ]),
  });
  const receipt = await printed({ id } as Invoice, 'text');
  expect(receipt).toContain('15 x 1 SACHET @ 2.80');
  expect(receipt).toContain('4 tablets @ 2.1675');
});

it.each([
  ['exempt goods', [0], 'b-1', 'BILL OF SUPPLY', false],
  ['taxed goods', [5], null, 'TAX INVOICE', false],
  ['both to a consumer', [0, 5], null, 'INVOICE-CUM-BILL OF SUPPLY', false],
  ['both to a business', [0, 5], 'b-1', 'TAX INVOICE', true],
])('calls the paper for %s as the law does', async (_goods, rates, customerId, title, isOriginal) => {
  // Each rate in the row makes its own copy of the sold line, so `[0, 5]` gives a bill with one
  // exempt and one taxed line.
  const { id, lines } = await sell({ customerId });
  pharmacy.state.invoices.change(id, {
    lines: lines.flatMap((line) => rates.map((ratePercent) => ({ ...line, ratePercent }))),
  });
  const receipt = await printed({ id } as Invoice, 'text');
  // The title must fill its line, otherwise "BILL OF SUPPLY" would also be found within
  // "INVOICE-CUM-BILL OF SUPPLY".
  expect(receipt).toMatch(new RegExp(`^ *${title}$`, 'm'));
  expect(receipt.includes('ORIGINAL FOR RECIPIENT')).toBe(isOriginal);
  expect(receipt.includes('Taxable at')).toBe(rates.includes(5));
});

it('asks who a consumer is and where they live from a taxable value of 50,000 rupees on', async () => {
  const { id, lines } = await sell({});
  const toFill = async (net: number) => {
    // The net contains 5% GST: 52,500 / 1.05 is exactly 50,000, while 52,499 stays just below it.
    pharmacy.state.invoices.change(id, { lines: lines.map((line) => ({ ...line, net })) });
    // Finds the words that are followed by a rule of underscores to write on. With no such word
    // `match` gives null, not an empty list.
    return (await printed({ id } as Invoice, 'text')).match(/^\w+(?= _+$)/gm);
  };
  expect(await toFill(52_499)).toBeNull();
  expect(await toFill(52_500)).toEqual(['Name', 'Address', 'State']);
  pharmacy.state.invoices.change(id, { customerName: 'Lata Joshi', customerStateCode: '27' });
  expect(await toFill(52_500)).toEqual(['Address']);
});

it.each([
  ['27', 'SGST 2.5%'],
  ['04', 'UTGST 2.5%'],
])('calls the share of state %s by its name', async (stateCode, label) => {
  const bill = await sell({});
  // Changed after the sale, so the label has to come from the branch as it is when printing. The
  // 2.5% is half of the 5% rate.
  pharmacy.state.branches.change('kothrud', { stateCode });
  expect(await printed(bill, 'text')).toMatch(new RegExp(`^${label}`, 'm'));
});
