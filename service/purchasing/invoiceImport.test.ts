import type { ReceiptImportResult } from '@/features/purchasing/invoiceImport/supplierInvoice';

import { SHOWCASE } from '../demo/showcase';
import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

/**
 * Rows below give their cells in this order; two commas in a row leave a cell empty, as with the
 * barcode of PARACETAMOL.
 */
const HEADER =
  'product_name,pack,barcode,batch,expiry,quantity,free_quantity,rate,mrp,discount_percent,gst_percent';
/**
 * Some tests change this row by replacing text, so it has to end in the GST percent 5 and to
 * contain 12/28.
 */
const PARACETAMOL = `${SHOWCASE.everyday},Strip of 10,,PC9001,12/28,20,2,14.50,21,,5`;

/**
 * Keys in `changes` win over the defaults, dryRun included. A refusal is not thrown here but comes
 * back as an answer with a `code`.
 */
async function send(rows: string[], changes: object = {}, as = 'stock') {
  const body = {
    branchId: 'kothrud',
    supplierId: pharmacy.state.suppliers.where({ name: 'Matoshree Distributors' })[0]?.id,
    supplierInvoiceNumber: 'MD/77',
    invoiceDate: '2026-03-09',
    fileName: 'md77.csv',
    csv: [HEADER, ...rows].join('\r\n'),
    supplierInvoiceTotal: null,
    dryRun: true,
    ...changes,
  };
  const { body: answer } = await pharmacy.ask('POST', '/purchasing/receipts/imports', {
    as,
    branch: 'kothrud',
    body,
  });
  return answer as ReceiptImportResult & { code?: string };
}

/**
 * The demo data may hold drafts of its own, so tests compare this count before and after instead
 * of expecting a fixed number.
 */
const draftsNow = () => pharmacy.state.receipts.where({ status: 'Draft' }).length;

it('checks an invoice without saving it, makes one draft of it, and knows it again', async () => {
  const before = draftsNow();
  const checked = await send([PARACETAMOL]);
  expect(checked).toMatchObject({ created: false, alreadyImported: false, errors: [], warnings: [] });
  // The expiry 12/28 has become the last day of that month, and the match is by name because the
  // barcode cell is empty.
  expect(checked.lines).toEqual([
    {
      line: 2,
      matchedBy: 'name',
      productName: SHOWCASE.everyday,
      packName: 'Strip of 10',
      batchNumber: 'PC9001',
      expiryDate: '2028-12-31',
      quantity: 20,
      freeQuantity: 2,
      ratePerPack: 14.5,
      ratePercent: 5,
    },
  ]);
  expect(draftsNow()).toBe(before);

  const { created, receiptId } = await send([PARACETAMOL], { dryRun: false });
  expect(created).toBe(true);
  // 20 paid and 2 free strips of 10 are 220 base units. Only the paid ones cost: 20 × 14.50 = 290,
  // and 5% GST of 14.50 makes 304.50.
  expect(pharmacy.state.receipts.get(receiptId ?? '')?.lines[0]).toMatchObject({
    baseUnits: 220,
    total: 304.5,
  });
  // Other case and added blanks still mean the same bill, so the answer points to the first draft.
  const again = await send([PARACETAMOL], { dryRun: false, supplierInvoiceNumber: 'md / 77' });
  expect(again).toMatchObject({ created: false, alreadyImported: true, receiptId });
  expect(draftsNow()).toBe(before + 1);
});

// The last row carries a code that no product has, which must not keep the name from being tried,
// and its empty pack cell stands for the default pack.
it.each([
  ['a barcode, whatever the name', (code: string) => `Something,,${code},PC1,12/28,1,,14,21,,`, 'barcode'],
  ['a name and the size of the pack', () => `${SHOWCASE.everyday},10's,,PC1,12/28,1,,14,21,,`, 'name'],
  [
    'a name in another way of writing',
    () => `TAB. PARACETAMOL-650MG 10'S,10's,,PC1,12/28,1,,14,21,,`,
    'name',
  ],
  ['a name alone', () => `${SHOWCASE.everyday.toUpperCase()},,12,PC1,Dec-28,1,,14,21,,`, 'name'],
])('finds a product by %s', async (_how, row, matchedBy) => {
  const [product] = pharmacy.state.products.where({ name: SHOWCASE.everyday });
  const strip = product?.packs.find(({ name }) => name === 'Strip of 10');
  const barcode = product?.barcodes.find(({ packId }) => packId === strip?.id);
  const { lines, errors } = await send([row(barcode?.code ?? '')]);
  expect(errors).toEqual([]);
  expect(lines[0]).toMatchObject({ matchedBy, productName: SHOWCASE.everyday, packName: 'Strip of 10' });
});

it('takes the pack that the invoice names, also when its barcode is that of a smaller one', async () => {
  const [product] = pharmacy.state.products.where({ name: SHOWCASE.everyday });
  const strip = product?.packs.find(({ name }) => name === 'Strip of 10');
  const barcode = product?.barcodes.find(({ packId }) => packId === strip?.id)?.code;
  // Each stands beside the barcode of the strip. The first two name the box and "10 TAB" the
  // strip, while "as usual" tells no size and leaves it to the barcode. "15s" is a size that isn't
  // stocked, and "10X10" could mean the box or its strips.
  const packs = ["100's", 'Box of 10 strips', '10 TAB', 'as usual', '15s', '10X10'];
  const { lines, errors } = await send(
    packs.map((pack, at) => `,${pack},${barcode},PC${at},12/28,2,,140,210,,`),
  );
  expect(errors.map(({ line, code }) => [line, code])).toEqual([
    [6, 'receipt.pack_invalid'],
    [7, 'receipt.pack_invalid'],
  ]);
  const [box, ten] = ['Box of 10 strips', 'Strip of 10'];
  expect(lines.map(({ packName }) => packName)).toEqual([box, box, ten, ten]);
});

it('says of every item what is wrong with it, and makes no draft then', async () => {
  const rows = [
    PARACETAMOL,
    'Orvex Syrup,100ml,,OX1,12/28,6,,61,80,,',
    `${SHOWCASE.everyday},Strip of 15,,PC1,12/28,1,,14,21,,`,
    `${SHOWCASE.everyday},Strip of 10,,PC1,13/28,1,,14,21,,`,
    `${SHOWCASE.everyday},Strip of 10,,PC1,12/28,ten,,14,21,,`,
    `${SHOWCASE.incomplete},,,ZN1,12/28,1,,14,21,,`,
    `${SHOWCASE.inactive},,,ZN1,12/28,1,,14,21,,`,
    // The supplier may count boxes or strips.
    `${SHOWCASE.everyday},10X10,,PC1,12/28,1,,14,21,,`,
  ];
  const before = draftsNow();
  // The first row is good, yet the faults of the others keep the whole invoice from becoming a
  // draft, although this isn't a dry run.
  const { created, errors } = await send(rows, { dryRun: false });
  expect(created).toBe(false);
  expect(draftsNow()).toBe(before);
  expect(errors.map(({ line, column, code }) => [line, column, code])).toEqual([
    [3, 'product_name', 'product.not_found'],
    [4, 'pack', 'receipt.pack_invalid'],
    [5, 'expiry', 'validation_failed'],
    [6, 'quantity', 'receipt.quantity_invalid'],
    [7, undefined, 'receipt.gst_required'],
    [8, 'product_name', 'product.inactive'],
    [9, 'pack', 'receipt.pack_invalid'],
  ]);
});

it('refuses cells full of blanks without keeping others waiting', async () => {
  // The x at the end makes a pattern fail only after all the blanks. One that started again from
  // each blank would need time that grows with the square of their number.
  const cell = `10${' '.repeat(100_000)}x`;
  const start = performance.now();
  const { errors } = await send([
    `${SHOWCASE.everyday},${cell},,PC1,12/28,1,,14,21,,`,
    `${SHOWCASE.everyday},Strip of 10,,PC1,${cell},1,,14,21,,`,
  ]);
  expect(errors.map(({ column }) => column)).toEqual(['pack', 'expiry']);
  expect(performance.now() - start).toBeLessThan(2000);
});

it('takes a discount in percent, and only compares the GST', async () => {
  const row = `${SHOWCASE.everyday},Strip of 10,,PC1,31/12/2028,"1,000",,14.50,21,5%,12%`;
  const { lines, warnings } = await send([row]);
  expect(lines[0]).toMatchObject({ quantity: 1000, ratePercent: 5, expiryDate: '2028-12-31' });
  expect(warnings).toEqual([expect.objectContaining({ line: 2, column: 'gst_percent' })]);
  const { receiptId } = await send([row], { dryRun: false });
  // 1000 × 14.50 is 14,500; 5% off is 725, which leaves 13,775 to be taxed.
  expect(pharmacy.state.receipts.get(receiptId ?? '')?.lines[0]).toMatchObject({
    discount: 725,
    taxable: 13_775,
  });
});

// Both halves are added up before they are compared: 2.5 + 2.5 is the expected 5, while 6 + 6 is
// 12. Words can't be compared, so they bring no warning.
it.each([
  ['2.5+2.5', null],
  ['2.5% + 2.5%', null],
  ['as usual', null],
  ['6+6', 'The invoice charges 12% GST, your tax master says 5%, which counts.'],
])('compares the GST "%s" of an invoice with what should be charged', async (printed, said) => {
  const { warnings = [] } = await send([PARACETAMOL.replace(/5$/, printed)]);
  expect(warnings.map(({ message }) => message)).toEqual(said ? [said] : []);
});

it('says of a supplier without a GSTIN why the GST of the invoice does not count', async () => {
  const { suppliers } = pharmacy.state;
  for (const { id } of suppliers.where({ name: 'Matoshree Distributors' }))
    suppliers.change(id, { gstin: null });
  // The row prints 5%, but 0% counts for this supplier; the warning gives that reason instead of a
  // mere difference of rates.
  const { warnings, lines } = await send([PARACETAMOL]);
  expect(lines).toMatchObject([{ ratePercent: 0 }]);
  expect(warnings).toMatchObject([{ code: 'import.gst_unregistered' }]);
});

// A spreadsheet that takes "Dec-28" for a day makes 28 December of it, so the 28th is asked about.
// The first and last day of a month are ordinary ways to write a month and pass.
it.each([
  ['2026-12-28', 'Taken as 12/26. Compare it with the bill'],
  ['28-Dec-2026', 'Taken as 12/26. Compare it with the bill'],
  ['2028-12-31', null],
  ['01/12/2028', null],
  ['2028-12-01', null],
])('asks whether a spreadsheet has changed the expiry %s', async (expiry, question) => {
  const { errors, warnings, lines } = await send([PARACETAMOL.replace('12/28', expiry)]);
  expect(errors).toEqual([]);
  expect(lines[0]?.expiryDate).toMatch(/-12-31$/);
  expect(warnings).toEqual(
    question
      ? [expect.objectContaining({ column: 'expiry', message: expect.stringContaining(question) })]
      : [],
  );
});

it('is only for who receives goods, and says what is wrong with the invoice itself', async () => {
  expect((await send([PARACETAMOL], {}, 'cashier')).code).toBe('auth.permission_denied');
  // The clock of the test pharmacy has to stand before this day, but not before 9 March, the date
  // that the helper sends.
  expect((await send([PARACETAMOL], { invoiceDate: '2026-03-11' })).code).toBe('receipt.invoice_date_future');
});
