/*
 * Tests the invoice import at two levels: the proposing and creating of products as plain
 * functions, and the screen against a fake server and a fake file picker. The screen tests share
 * one small file and one answer, and each opens the screen anew with the answer and the user that
 * it needs.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import type { ApiClient } from '@/api/createApiClient';
import { FilePickerContext } from '@/devices/files/filePicker';
import type { CatalogImportRequest } from '@/features/catalog/imports/catalogImport';
import { CASHIER, cashierWith, fakeServer, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { InvoiceImportScreen } from './InvoiceImportScreen';
import { createProducts, unknownProducts, withEdits } from './productProposals';
import { autoMapInvoice, type ReceiptImportRequest } from './supplierInvoice';

const HEADERS = ['Item', 'Packing', 'HSN/SAC'];
/**
 * Three spellings of one product with two different packs, an item without a pack, and a product
 * with two HSN codes.
 */
const ITEMS = [
  ['Orvex Cap', "10's", '3004'],
  ['ORVEX CAP', "10'S", '3004'],
  ['Orvex cap', 'Strip of 10', ''],
  ['Kesha Oil', '', '3305'],
  ['Kesha Tab', '100ml', '3305'],
  ['Kesha Tab', '10tabs', '3306'],
];
const rows = ITEMS.map((fields, index) => ({ line: index + 3, fields }));
const errors = ITEMS.map((_, index) => ({ line: index + 2, code: 'product.not_found', message: '' }));

const proposed = () => unknownProducts({ errors }, rows, autoMapInvoice(HEADERS));

it('proposes each product once, with all its packs, as far as the invoice is sure of it', () => {
  expect(proposed()).toEqual([
    {
      key: 'orvex cap',
      name: 'Orvex Cap',
      hsn: '3004',
      schedule: '',
      prescription: false,
      baseUnit: 'Capsule',
      packs: [
        { name: "10's", units: '10', line: 3 },
        { name: 'Strip of 10', units: '10', line: 5 },
      ],
    },
    expect.objectContaining({ name: 'Kesha Tab', hsn: '', baseUnit: 'Tablet' }),
  ]);
});

it('makes a product without the HSN code that the tax master lacks', async () => {
  const post = jest.fn(async (_path: string, { csv }: CatalogImportRequest) => {
    const isRefused = csv.includes('3004');
    const problems = isRefused ? [{ line: 2, column: 'hsn_code', message: 'Unknown' }] : [];
    return { imported: !isRefused, productsCreated: 2, errors: problems };
  });
  // Fills in the schedule that an invoice doesn't tell, and gives both products the refused code;
  // the second gets another one below.
  const products = proposed().map((product) => withEdits(product, { schedule: 'ScheduleG', hsn: '3004' }));
  const [orvex, kesha] = products;
  if (!orvex || !kesha) throw new Error('Nothing is proposed');
  const api = { post } as unknown as ApiClient;
  const about = { fileName: 'a.csv', sourceDescription: 'Invoice' };
  const made = await createProducts(api, [orvex, { ...kesha, hsn: '3305' }], about);
  // The first attempt fails on 3004. The second sends both products again, with the code blank for
  // Orvex Cap only, which is why there are exactly two calls.
  expect(made).toMatchObject({ imported: true, withoutHsn: ['Orvex Cap'] });
  expect(post).toHaveBeenCalledTimes(2);
});

/**
 * The pack 10X15 can be read as a box or as a strip, which the test about counting relies on.
 */
const FILE = 'Product,Pack,Batch No.,Exp,Qty,PTR,MRP\nZinc,10X15,Z1,12/28,1,10,20\n';
const LINE = {
  line: 2,
  matchedBy: 'name',
  productName: 'Zinc',
  packName: 'Strip of 10',
  batchNumber: 'Z1',
  expiryDate: '2028-12-31',
  quantity: 1,
  ratePerPack: 10,
  ratePercent: 5,
};
/**
 * A check that went well: one matched line, no errors and nothing created yet.
 */
const ANSWER = { created: false, receiptId: null, alreadyImported: false, errors: [], lines: [LINE] };

/**
 * Opens the screen with a server that gives the same answer to each import request, whichever step
 * sends it. The default user may create purchases.
 */
async function openImport(answer: object, user = cashierWith('purchases.create')) {
  const pickText = async () => ({ name: 'bill.csv', text: FILE });
  const answers: Answers = {
    'GET /api/v1/suppliers': () => ({ items: [{ id: 's1', name: 'Sahyog', isActive: true }], totalCount: 1 }),
    'POST /api/v1/purchasing/receipts/imports': () => answer,
  };
  const server = fakeServer(answers, user);
  // The props come from the test's navigation at run time, so the screen's own prop type is set
  // aside.
  const Screen = InvoiceImportScreen as React.ComponentType<object>;
  await renderInApp(
    (props: object) => (
      <FilePickerContext value={{ pickText }}>
        <Screen {...props} />
      </FilePickerContext>
    ),
    { server, routes: ['ReceiptDetail', 'CatalogImport'] },
  );
  return server;
}
/**
 * Waits for the button to appear, and then lets the work that the press starts settle before the
 * test goes on.
 */
const press = async (testID: string) => {
  const button = await screen.findByTestId(testID);
  await act(async () => void fireEvent.press(button));
};
/**
 * Doesn't wait, so the field has to be on the screen already.
 */
const type = (testID: string, text: string) => fireEvent.changeText(screen.getByTestId(testID), text);

it('asks for what is missing, and shows an answer only beside the invoice that it is about', async () => {
  const server = await openImport(ANSWER);
  await press('import-choose');
  // Presses check and expects the hint at once, as these cases are caught before a request is
  // made.
  const check = async (missing: RegExp) => {
    await press('import-check');
    expect(screen.getByTestId('import-problem')).toHaveTextContent(missing);
  };
  await check(/Choose the supplier and enter the invoice number\.$/);
  await press('invoice-import-supplier');
  await press('invoice-import-supplier-option-s1');
  type('invoice-import-number', ' SP/7 ');
  type('invoice-import-total', '-5');
  await check(/Enter the invoice total as a number, or leave it blank\.$/);
  type('invoice-import-total', '');
  // Has the right form but is no day of the calendar, so a test of the pattern alone would let it
  // through.
  type('invoice-import-date', '2026-02-30');
  await check(/Enter the invoice date/);
  type('invoice-import-date', '2026-02-28');
  // Proves that none of the incomplete attempts reached the server.
  expect(server.sent('POST /api/v1/purchasing')).toEqual([]);

  await press('import-check');
  expect(await screen.findByText('1 line matched')).toBeOnTheScreen();
  expect(server.sent('POST /api/v1/purchasing')[0]?.body as ReceiptImportRequest).toMatchObject({
    supplierInvoiceNumber: 'SP/7',
    supplierInvoiceTotal: null,
    csv: 'product_name,pack,batch,expiry,quantity,rate,mrp\r\nZinc,10X15,Z1,12/28,1,10,20\r\n',
  });
  // Another number hides the answer and disables the import. Typing the old one brings both back
  // without a new check, though it was first typed with spaces around it.
  type('invoice-import-number', 'SP/70');
  expect(screen.queryByText('1 line matched')).toBeNull();
  expect(screen.getByTestId('import-run')).toBeDisabled();
  type('invoice-import-number', 'SP/7');
  expect(screen.getByTestId('import-run')).toBeEnabled();
});

it('asks whether a supplier counts boxes or strips', async () => {
  // Blames the pack column of the only line, so the screen can offer its two ways out.
  const unclear = { line: 2, column: 'pack', code: 'receipt.pack_invalid', message: '10X15 may be both.' };
  const server = await openImport({ ...ANSWER, errors: [unclear], lines: [] });
  await press('import-choose');
  await press('invoice-import-supplier');
  await press('invoice-import-supplier-option-s1');
  type('invoice-import-number', 'SP/7');
  await press('import-check');
  await press('import-answer-pack');
  await act(async () => void fireEvent.press(screen.getByText('The quantity counts strips')));
  await press('import-check');
  const sent = server.sent('POST /api/v1/purchasing').map(({ body }) => body as ReceiptImportRequest);
  // The second request carries the answer in place of the cell: 10X15 counted in strips has become
  // 15's.
  expect(sent[1]?.csv).toContain("Zinc,15's,Z1");
});

it('is only for who receives goods', async () => {
  const server = await openImport(ANSWER, CASHIER);
  expect(await screen.findByText('You can’t receive goods here')).toBeOnTheScreen();
  // The lock comes before the loading, so not even the suppliers are asked for.
  expect(server.sent('GET /api/v1/suppliers')).toEqual([]);
});
