/*
 * Runs the receipt form against a fake server and a fake camera, and checks what a photographed
 * bill leads to on the screen and in the requests. The helper photograph renders the form and
 * takes the picture; the server then answers with a bill built by reading, unless a test gives
 * another answer. From there the tests follow the supplier, the medicines that are new, and the
 * products and packs that resemble those on the bill. Where medicines are added, catalogue plays a
 * server that refuses an unknown HSN code, and addWithSchedules fills in the dialog.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';

import type { NewProduct } from '@/features/catalog/products/product';
import { gstinOf } from '@/format/gstin';
import { navigationRef } from '@/navigation/openScreen';
import { BEHIND_DIALOGS } from '@/testing/behindDialogs';
import { cashierWith, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import type { BillReading } from './billReading';
import { ReceiptFormScreen } from '../receiptForm/ReceiptFormScreen';

const GSTIN = gstinOf('27', 'AAKFV7719L');
/**
 * The rows below give their values in this order, so "10's" is the pack, 5 the quantity and the
 * last 12 the GST percent.
 */
const HEADER = 'product,pack,hsn,batch,expiry,qty,mrp,rate,gst%';
/**
 * Both medicines have HSN 3004 and 12% GST, so adding them together shows whether the code is
 * added once or twice.
 */
const NIRVAQ = "Nirvaq Cap,10's,3004,N1,11/2027,5,60,42,12";
const KESHA = "Kesha Cap,10's,3004,K1,11/2027,5,60,42,12";

/**
 * A bill with three values that can't be right: a PIN code that begins with 0, a date in the far
 * future and a total of 0. The first test expects none of them to reach the form or the new
 * supplier. The changes are spread last, so they win over these values.
 */
const reading = (changes: BillReading = {}): BillReading => ({
  csv: [HEADER, NIRVAQ, KESHA].join('\n'),
  supplierName: 'Vaidehi Pharma',
  supplierGstin: GSTIN,
  supplier: {
    address: '12 Market Yard',
    city: 'Pune',
    pinCode: '011037',
    phone: null,
    email: null,
    drugLicence: null,
  },
  invoiceNumber: 'VP/118',
  invoiceDate: '2099-01-01',
  total: 0,
  ...changes,
});

/**
 * The order counts: a test takes the first three to get a user without the right to change
 * settings.
 */
const ALL_RIGHTS = ['purchases.create', 'suppliers.manage', 'catalog.manage', 'settings.manage'];

/**
 * Waits for the button to appear before pressing it. The async act lets promises that the press
 * sets off settle, so that most tests can look at the screen right after it.
 */
const press = async (testID: string) => {
  const button = await screen.findByTestId(testID);
  await act(async () => void fireEvent.press(button));
};

/**
 * Returns once the camera button is pressed, with the server, so that a test can look at what was
 * sent. The given answers replace the defaults for the same route.
 */
async function photograph(answers: Answers = {}, rights = ALL_RIGHTS, params?: object) {
  const photo = { image: { base64: 'AAAA' } };
  const ocr = {
    isAvailable: async () => ({ available: true, scanner: true, picker: true }),
    scan: async () => photo,
    pick: async () => photo,
  };
  const server = fakeServer(
    {
      'GET /api/v1/suppliers': () => ({ items: [], totalCount: 0 }),
      'GET /api/v1/locations': () => [],
      'GET /api/v1/catalog/products': () => ({ items: [] }),
      'POST /api/v1/imports/invoice-photo': () => reading(),
      ...answers,
    },
    cashierWith(...rights),
  );
  await renderInApp(ReceiptFormScreen, { server, devices: { ocr }, routes: ['SupplierForm'], params });
  await press('receipt-photo');
  await press('bill-photo-camera');
  return server;
}

it('adds the supplier of the bill, without an address that can not be right', async () => {
  const supplier = { id: 's9', name: 'Vaidehi Pharma', gstin: GSTIN, isActive: true };
  const server = await photograph({ 'POST /api/v1/suppliers': () => supplier });
  expect(
    await screen.findByText('Vaidehi Pharma (not in your suppliers: choose one on the form)'),
  ).toBeOnTheScreen();
  // The bill is dated 2099-01-01, which is later than today, so it counts as not read.
  expect(screen.getByTestId('bill-summary-date')).toHaveTextContent(/Not read/);
  await press('bill-summary-add-supplier');
  expect(server.sent('POST /api/v1/suppliers')[0]?.body).toMatchObject({ gstin: GSTIN, address: null });
  expect(screen.queryByTestId('receipt-supplier-new')).toBeNull();
  expect(screen.getByTestId('receipt-supplier')).toHaveTextContent(/Vaidehi Pharma/);
  expect(screen.getByTestId('receipt-invoice-total')).toHaveProp('value', '');
});

// The order is from s1, but matchSupplier finds the GSTIN of the bill at s9 alone and so returns
// s9 without comparing names.
it("warns when the bill of one supplier is read into another one's order", async () => {
  const order = {
    id: 'o1',
    number: 'PO/7',
    supplierId: 's1',
    supplierName: 'Matoshree Distributors',
    lines: [],
  };
  const suppliers = [
    { id: 's1', name: 'Matoshree Distributors', gstin: null },
    { id: 's9', name: 'Vaidehi Pharma', gstin: GSTIN },
  ];
  const answers = {
    'GET /api/v1/purchasing/orders/o1': () => order,
    'GET /api/v1/suppliers': () => ({ items: suppliers, totalCount: 2 }),
  };
  await photograph(answers, ALL_RIGHTS, { orderId: 'o1' });
  expect(await screen.findByText(/^This receipt is from Matoshree Distributors/)).toBeOnTheScreen();
});

it('opens the form of a supplier without a GSTIN, and chooses them on the way back', async () => {
  // The server's answer reads this same array at each request, so a supplier pushed later is in
  // the next list.
  const suppliers: object[] = [];
  await photograph({
    'POST /api/v1/imports/invoice-photo': () => reading({ supplierGstin: null }),
    'GET /api/v1/suppliers': () => ({ items: suppliers, totalCount: suppliers.length }),
  });
  await press('bill-summary-add-supplier');
  expect(navigationRef.getCurrentRoute()).toMatchObject({
    name: 'SupplierForm',
    params: { prefill: { name: 'Vaidehi Pharma', city: 'Pune' } },
  });
  // Has to come before going back, since the form must find the supplier in the list it then
  // loads. Neither side has a GSTIN, so the match rests on the name.
  suppliers.push({ id: 's9', name: 'Vaidehi Pharma', gstin: null, isActive: true });
  await act(async () => navigationRef.goBack());
  await waitFor(() => expect(screen.queryByTestId('receipt-supplier-new')).not.toBeOnTheScreen());
  expect(screen.getByTestId('receipt-supplier')).toHaveTextContent(/Vaidehi Pharma/);
});

/** A catalogue that knows no HSN code until it is added. */
function catalogue(fail: (name: string) => void = () => {}) {
  // The codes belong to one call of catalogue, so no test sees those of another.
  const codes = new Set<string>();
  const answers: Answers = {
    'POST /api/v1/hsn-codes': ({ body }) => {
      const { code } = body as { code: string };
      codes.add(code);
      // The code doubles as its id, which is why the rule is then posted to hsn-codes/3004/rules.
      return { id: code };
    },
    'POST /api/v1/hsn-codes/3004/rules': () => ({}),
    'POST /api/v1/catalog/products': ({ body }) => {
      const { product, firstPack } = body as NewProduct;
      // Runs before the code is checked, so a test can make the request fail whatever its HSN code
      // is.
      fail(product.name);
      // This refusal makes addMedicines try to add the code and then send the medicine a second
      // time, with the code or without it.
      if (product.hsnCode && !codes.has(product.hsnCode)) throw refusal(422, { code: 'product.hsn_unknown' });
      const pack = { ...firstPack, id: 'strip', isDefault: true, isActive: true };
      const { name, hsnCode } = product;
      // The name doubles as the id, so a pack for this product goes to a path with "Nirvaq%20Cap"
      // in it.
      return { id: name, name, hsnCode, baseUnit: 'Capsule', packs: [pack], barcodes: [] };
    },
  };
  return answers;
}

/** The first is a sleeping pill, the second a vitamin. */
async function addWithSchedules() {
  await press('bill-summary-add-new');
  await press('new-medicine-0-schedule');
  await press('new-medicine-0-schedule-option-ScheduleH1');
  await press('new-medicines-add');
  // One of the two still has a null schedule, so missingIn gives its message and nothing is added
  // yet.
  expect(screen.getByTestId('new-medicines-problem')).toHaveTextContent(
    /Choose the schedule of every medicine$/,
  );
  await press('new-medicine-1-schedule');
  await press('new-medicine-1-schedule-option-NotScheduled');
  await press('new-medicines-add');
}

it('adds an unknown HSN code once, with the GST of the bill', async () => {
  const server = await photograph(catalogue());
  await addWithSchedules();
  expect(
    await screen.findByText('2 medicines added. HSN 3004 added to your tax list with the GST % on the bill.'),
  ).toBeOnTheScreen();
  // Nirvaq is refused, the code and its rule are added, and Nirvaq is sent again. Kesha then finds
  // the code known, so there is one rule and not two. The dates are left out of the comparison
  // because they depend on today.
  expect(server.sent('POST /api/v1/hsn-codes/3004/rules').map(({ body }) => body)).toEqual([
    expect.objectContaining({
      ratePercent: 12,
      sourceReference: 'Supplier bill VP/118',
      verifiedBy: 'Asha Nair',
    }),
  ]);
  expect(screen.queryByTestId('new-medicines')).toBeNull();
});

it('names the medicines that can not be billed yet, for who may not change the tax master', async () => {
  const server = await photograph(catalogue(), ALL_RIGHTS.slice(0, 3));
  await addWithSchedules();
  expect(
    await screen.findByText(
      /^2 medicines added\. Without an HSN code these can't be billed: Nirvaq Cap, Kesha Cap\./,
    ),
  ).toBeOnTheScreen();
  const made = server.sent('POST /api/v1/catalog/products').map(({ body }) => (body as NewProduct).product);
  // Without the right to change settings the code can't be added, so each medicine is sent with
  // 3004, refused, and sent again with null. The schedule has to survive the second attempt.
  expect(made.map(({ hsnCode, schedule }) => [hsnCode, schedule])).toEqual([
    ['3004', 'ScheduleH1'],
    [null, 'ScheduleH1'],
    ['3004', 'NotScheduled'],
    [null, 'NotScheduled'],
  ]);
});

it('makes a medicine once when its answer was lost, and goes on with what is left', async () => {
  let failures = 1;
  const server = await photograph(
    catalogue((name) => {
      // The name is tested first, so Nirvaq doesn't use up the failure. For Kesha 1 > 0 throws the
      // first time, and 0 > 0 lets the second attempt through.
      if (name === 'Kesha Cap' && failures-- > 0) throw refusal(502);
    }),
  );
  await addWithSchedules();
  // Nirvaq was put on its line before Kesha failed, so one medicine is left. Its schedule was kept
  // too, as the next press adds it without a new choice.
  expect(await screen.findByText('Add 1 new medicine')).toBeOnTheScreen();
  await press('new-medicines-add');
  expect(await screen.findByText('1 medicine added')).toBeOnTheScreen();
  const keys = server
    .sent('POST /api/v1/catalog/products')
    .filter(({ body }) => (body as NewProduct).product.name === 'Kesha Cap')
    .map(({ headers }) => headers['Idempotency-Key']);
  // Both attempts must carry the same key, as a server can tell by it that the second is a repeat
  // and not another medicine.
  expect(keys).toHaveLength(2);
  expect(new Set(keys).size).toBe(1);
});

it('adds a medicine that came in two sizes as one product', async () => {
  const strips = (id: string, unitsPerPack: number) => ({ id, name: id, unitsPerPack, isActive: true });
  const answers = catalogue();
  // The same medicine in packs of 10 and 15 gives two entries in the dialog, because medicineOf
  // joins the name with the units.
  const bill = [HEADER, NIRVAQ, NIRVAQ.replace("10's", "15's")].join('\n');
  const server = await photograph({
    ...answers,
    'POST /api/v1/imports/invoice-photo': () => reading({ csv: bill }),
    'POST /api/v1/catalog/products/Nirvaq%20Cap/packs': () => ({
      id: 'Nirvaq Cap',
      name: 'Nirvaq Cap',
      hsnCode: '3004',
      baseUnit: 'Capsule',
      packs: [strips('strip', 10), strips('long', 15)],
      barcodes: [],
    }),
  });
  await addWithSchedules();
  expect(await screen.findByText(/^2 medicines added/)).toBeOnTheScreen();
  // The second attempt has the HSN code.
  expect(server.sent('POST /api/v1/catalog/products').map(({ path }) => path.split('/').pop())).toEqual([
    'products',
    'products',
    'packs',
  ]);
  // This line also gets the product with both packs, but must keep the pack of 10 that was chosen
  // for it.
  expect(screen.getByTestId('rline-0-pack')).toHaveTextContent(/10 capsules/);
  expect(screen.getByTestId('rline-1-pack')).toHaveTextContent(/15 capsules/);
});

it('lets the user choose among several products, by the words and in the pack of the bill', async () => {
  const pack = { id: 'strip', name: 'Strip of 10', unitsPerPack: 10, isDefault: true, isActive: true };
  const found = ['Nirvaq 250 Cap', 'Nirvaq 500 Cap'].map((name, index) => ({
    id: `p${index}`,
    name,
    baseUnit: 'Capsule',
    packs: [pack],
    barcodes: [],
  }));
  const server = await photograph({
    'POST /api/v1/imports/invoice-photo': () =>
      reading({ csv: `${HEADER}\n${NIRVAQ.replace("10's", "15's")}` }),
    'GET /api/v1/catalog/products': () => ({ items: found }),
    'GET /api/v1/catalog/products/p1': () => found[1],
  });
  const matches = 'This may be one of your products. If so, choose it.';
  expect(await screen.findAllByText(matches, BEHIND_DIALOGS)).toHaveLength(2);
  await press('bill-summary-close');
  // Or it is new after all.
  await press('rline-0-add-medicine');
  expect(screen.getByTestId('new-medicine-0-name')).toHaveProp('value', 'Nirvaq Cap');
  await press('new-medicines-cancel');
  await press('rline-0-product');
  await press('product-picker-p1');
  // The last GET fetches the chosen product itself; the one before it is the search.
  expect(server.sent('GET').at(-2)?.path).toContain('search=Nirvaq');
  // The bill says 15 and the product has a strip of 10 alone, so no pack may be filled in.
  expect(screen.getByTestId('rline-0-pack')).toHaveTextContent(/Choose/);
});

const strip = (units: number) => ({
  id: `strip-${units}`,
  name: `Strip of ${units}`,
  unitsPerPack: units,
  isActive: true,
});

// 10X10 can be a box of 100 capsules or one of its strips of 10, and this product has both packs,
// so the user must decide.
it('asks whether a bill means the box or its strip, which both may be written as "10X10"', async () => {
  const nirvaq = { id: 'p1', name: 'Nirvaq Cap', baseUnit: 'Capsule', packs: [strip(10), strip(100)] };
  await photograph({
    'POST /api/v1/imports/invoice-photo': () =>
      reading({ csv: `${HEADER}\n${NIRVAQ.replace("10's", '10X10')}` }),
    'GET /api/v1/catalog/products': () => ({ items: [nirvaq] }),
    'GET /api/v1/catalog/products/p1': () => nirvaq,
  });
  await press('bill-summary-close');
  expect(screen.getByTestId('rline-0-pack')).toHaveTextContent(/Choose/);
  expect(screen.getByText(/^10X10 may be the box or one of its strips/)).toBeOnTheScreen();
  await press('rline-0-pack');
  await press('rline-0-pack-option-strip-10');
  expect(screen.queryByText(/^10X10 may be/)).toBeNull();
});

it('adds the pack of the bill to a product that comes in another one', async () => {
  const nirvaq = { id: 'p1', name: 'Nirvaq Cap', baseUnit: 'Capsule', packs: [strip(10)], barcodes: [] };
  const server = await photograph({
    'POST /api/v1/imports/invoice-photo': () =>
      reading({ csv: `${HEADER}\n${NIRVAQ.replace("10's", '1x15')}` }),
    'GET /api/v1/catalog/products': () => ({ items: [nirvaq] }),
    'GET /api/v1/catalog/products/p1': () => nirvaq,
    'POST /api/v1/catalog/products/p1/packs': () => ({ ...nirvaq, packs: [strip(10), strip(15)] }),
  });
  await press('bill-summary-close');
  expect(screen.getByText('Nirvaq Cap comes as Strip of 10, not as 1x15.')).toBeOnTheScreen();
  await press('rline-0-pack');
  await press('rline-0-pack-option-strip-10');
  // Choosing the strip of 10 doesn't settle the difference from the bill, so the notice and its
  // button stay.
  expect(screen.getByText('Nirvaq Cap comes as Strip of 10, not as 1x15.')).toBeOnTheScreen();
  await press('rline-0-pack-on-bill-add');
  expect(server.sent('POST /api/v1/catalog/products/p1/packs')[0]?.body).toEqual({
    name: 'Strip of 15',
    unitsPerPack: 15,
  });
  expect(screen.getByTestId('rline-0-pack')).toHaveTextContent(/15 capsules/);
  expect(screen.queryByTestId('rline-0-pack-on-bill')).toBeNull();
});

it('opens only those lines of a long bill that still lack something', async () => {
  const pack = { id: 'strip', name: 'Strip of 10', unitsPerPack: 10, isDefault: true, isActive: true };
  const nirvaq = { id: 'p1', name: 'Nirvaq Cap', baseUnit: 'Capsule', packs: [pack], barcodes: [] };
  // The first "N1" in the row is the batch, so the fifth of the nine lines has an empty batch and
  // the others N0 to N8.
  const lines = Array.from({ length: 9 }, (_, at) => NIRVAQ.replace('N1', at === 4 ? '' : `N${at}`));
  await photograph({
    'POST /api/v1/imports/invoice-photo': () => reading({ csv: [HEADER, ...lines].join('\n') }),
    'GET /api/v1/catalog/products': () => ({ items: [nirvaq] }),
    'GET /api/v1/catalog/products/p1': () => nirvaq,
  });
  await press('bill-summary-close');
  // The batch field of a closed line isn't rendered, so finding one field shows that one line is
  // open.
  expect(screen.getAllByTestId(/^rline-\d-batch$/).map(({ props }) => props.testID)).toEqual([
    'rline-4-batch',
  ]);
});

it('says why a photo could not be read, and leaves the form as it was', async () => {
  const detail = 'Take the photo again.';
  await photograph({
    'POST /api/v1/imports/invoice-photo': () => {
      throw refusal(422, { code: 'import.photo_no_table', detail });
    },
  });
  expect(await screen.findByText(detail)).toBeOnTheScreen();
  expect(screen.getByTestId('receipt-photo')).toBeEnabled();
  // The first line still waits for a product, so the failed photo has put nothing on the form.
  expect(screen.getByText('Choose the product first')).toBeOnTheScreen();
});
