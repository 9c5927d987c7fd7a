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
  const path = `/sales/invoices/${id}/print/${kind}`;
  return (await pharmacy.ask('GET', path, { as: 'owner', branch: 'kothrud' })).body;
}

/** The amount at the end of a receipt's line. */
function amountOf(receipt: string, label: string): number {
  return Number(receipt.match(new RegExp(`^ ?${label}.* ([\\d.]+)$`, 'm'))?.[1]);
}

it('gives a business of another state what it needs to claim the GST, which is the GST of the return', async () => {
  const bill = await sell({ customerId: 'b-3', deliveryCharge: 30 });
  const receipt = await printed(bill, 'text?width=48');
  for (const words of [
    'TAX INVOICE',
    'Place of supply Goa (30)',
    'HSN 300490 GST 5%',
    'SAC 996813 GST 18%',
    'Reverse charge: No',
    'Authorised signatory',
  ]) {
    expect(receipt).toContain(words);
  }
  const listed = [amountOf(receipt, '2 x Strip of 10 @'), amountOf(receipt, '1 @ 30.00')];
  const values = ['Taxable at 5%', 'Taxable at 18%'].map((label) => amountOf(receipt, label));
  const igst = amountOf(receipt, 'IGST');
  expect(sumInPaise(listed)).toBe(sumInPaise([...values, igst]));

  const { body } = await pharmacy.ask('GET', '/reports/gst/gstr1?registrationId=gst-27&month=2026-03', {
    as: 'owner',
  });
  const rates = (body as Gstr1).b2b.filter(({ number }) => number === bill.number);
  expect(rates.map(({ ratePercent, place, amounts }) => [ratePercent, place, amounts.taxable])).toEqual([
    [5, '30', values[0]],
    [18, '30', values[1]],
  ]);
  expect(sumInPaise(rates.map(({ amounts }) => amounts.igst))).toBe(sumInPaise([igst]));
});

it('bills what bears no GST without a tax invoice, and keeps the quantity apart from a pack that begins with a number', async () => {
  const { id, lines } = await sell({});
  const untaxed = lines.map((line) => ({ ...line, quantity: 15, saleUnitName: '1 SACHET', ratePercent: 0 }));
  pharmacy.state.invoices.change(id, { lines: untaxed, cgstTotal: 0, sgstTotal: 0 });
  const page = await printed({ id } as Invoice, 'html');
  expect(page).toContain('BILL OF SUPPLY');
  expect(page).toContain('15 × 1 SACHET');
  expect(page).not.toMatch(/TAX INVOICE|Taxable|Reverse charge/);

  pharmacy.state.invoices.change(id, { deliveryCharge: 30, deliveryRatePercent: 18 });
  expect(await printed({ id } as Invoice, 'html')).toContain('TAX INVOICE');
});
