/*
 * Runs the product form against a fake server and checks both what the user sees and which
 * requests went out. openForm sets up the answers, renders the screen and waits for its first
 * field; type and press then act on elements by their test IDs. The cases cover an add with
 * barcode and stock, an add that is partly refused, local faults, the forced prescription switch,
 * and an edit that meets a version conflict.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { cashierWith, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { testProduct } from '@/testing/products';
import { renderInApp } from '@/testing/renderInApp';

import { ProductFormScreen } from './ProductFormScreen';

/**
 * Without inventory.adjust the opening stock card isn't drawn, and the tests could not find its
 * fields.
 */
const PHARMACIST = cashierWith('catalog.manage', 'inventory.adjust');

const NIRVAQ = testProduct({ id: 'p1', name: 'Nirvaq 250 mg Tablets' });
/**
 * Serves both as the key of an answer and to look up sent requests; the barcode route is built by
 * appending to it.
 */
const ADDED = 'POST /api/v1/catalog/products';
const ADJUSTED = 'POST /api/v1/inventory/adjustments';

/**
 * The answers of a single test are spread last, so they replace defaults with the same key. By
 * default room is the only active location, while old is inactive though marked for receiving, so
 * the adjustment shows which of the two was chosen.
 */
async function openForm(params: object | undefined, answers: Answers = {}) {
  const server = fakeServer(
    {
      'GET /api/v1/catalog/manufacturers': () => [{ id: 'm1', name: 'Oshvira', isActive: true }],
      'GET /api/v1/hsn-codes': () => ({ items: [], page: 1, totalCount: 0 }),
      'GET /api/v1/locations': () => [
        { id: 'old', isActive: false, isDefaultReceiving: true },
        { id: 'room', isActive: true, isDefaultReceiving: false },
      ],
      [ADDED]: () => NIRVAQ,
      [`${ADDED}/p1/barcodes`]: () => NIRVAQ,
      [ADJUSTED]: () => ({ status: 'Submitted' }),
      ...answers,
    },
    PHARMACIST,
  );
  await renderInApp(ProductFormScreen, { server, params, routes: ['ProductDetail'] });
  // The fields are drawn only once the manufacturers have loaded, so a test starts from a ready
  // form.
  await screen.findByTestId('product-name');
  return server;
}

const type = (field: string, text: string) => fireEvent.changeText(screen.getByTestId(field), text);
/**
 * The async act gives work started by the press, such as a save and its answers, a chance to
 * settle before the next line.
 */
const press = (testID: string) => act(async () => void fireEvent.press(screen.getByTestId(testID)));

async function fillStock() {
  type('product-name', ' Nirvaq 250 mg Tablets ');
  type('product-pack-name', 'Strip of 10');
  type('product-pack-size', '10');
  // Has to come before the next three: batch, expiry and MRP inputs appear only once the pack
  // count isn't blank.
  type('opening-packs', '3');
  type('opening-batch', 'NV01');
  type('opening-expiry', '8/27');
  type('opening-mrp', '52');
}

it('adds a product with its barcode and the stock on the shelf, and opens its page', async () => {
  const server = await openForm({ barcode: '12345670' });
  await fillStock();
  await press('product-save');
  expect(await screen.findByText('ProductDetail')).toBeOnTheScreen();
  expect(screen.getByText('Product added. Its 3 × Strip of 10 is waiting for approval.')).toBeOnTheScreen();
  expect(server.sent(ADDED)[0]?.body).toMatchObject({
    product: { name: 'Nirvaq 250 mg Tablets', genericName: null, shelfCode: '', defaultDiscountPercent: 0 },
    baseUnit: 'Tablet',
    firstPack: { name: 'Strip of 10', unitsPerPack: 10 },
  });
  expect(server.sent(`${ADDED}/p1/barcodes`)[0]?.body).toMatchObject({ code: '12345670', kind: 'Gtin' });
  // 3 packs of 10 become 30 base units, 8/27 becomes the last day of August 2027, and the stock
  // goes to room, the active location.
  expect(server.sent(ADJUSTED)[0]?.body).toMatchObject({
    reason: 'OpeningStock',
    lines: [
      {
        locationId: 'room',
        quantity: 30,
        newBatch: { expiryDate: '2027-08-31', mrp: 52, mrpPackId: 'p1-strip' },
      },
    ],
  });
});

it('keeps the product when its barcode and its stock are refused, and says both', async () => {
  await openForm(
    { barcode: '12345670' },
    {
      [`${ADDED}/p1/barcodes`]: () => {
        throw refusal(422, { code: 'barcode.taken', detail: 'It is taken.' });
      },
      'GET /api/v1/locations': () => [],
    },
  );
  await fillStock();
  await press('product-save');
  expect(await screen.findByText('ProductDetail')).toBeOnTheScreen();
  expect(
    screen.getByText(
      "Product added, but barcode 12345670 wasn't: It is taken. Add it on the product's page. " +
        'Product added, but its stock was not: This branch has no stock location yet. Add one in Stock, Locations.',
    ),
  ).toBeOnTheScreen();
});

it('sends nothing while the stock is described wrongly, and each field loses its message when it is typed anew', async () => {
  const server = await openForm(undefined);
  // 2.5 isn't a whole number, but as it isn't blank the batch details are asked for too.
  type('opening-packs', '2.5');
  await press('product-save');
  expect(screen.getByText('Product name is required.')).toBeOnTheScreen();
  expect(screen.getByText('Enter how many one pack holds, e.g. 10.')).toBeOnTheScreen();
  expect(screen.getByText('Enter a whole number of packs, e.g. 5.')).toBeOnTheScreen();
  type('opening-packs', '2');
  // Faults are worked out afresh on each render, so typing 2 clears this message while the empty
  // batch number keeps its own.
  expect(screen.queryByText('Enter a whole number of packs, e.g. 5.')).toBeNull();
  expect(screen.getByText('Enter the batch number from the pack.')).toBeOnTheScreen();
  expect(server.sent(ADDED)).toEqual([]);
});

it('a schedule that needs a prescription leaves no choice, but remembers the one before', async () => {
  await openForm(undefined);
  // A function, so that each check looks up the switch as it is drawn at that moment.
  const isOn = () => screen.getByRole('switch', { name: /^Prescription required/ });
  fireEvent.press(screen.getByText('Schedule H1'));
  expect(isOn()).toBeChecked();
  expect(isOn()).toBeDisabled();
  expect(screen.getByText('Always on for Schedule H, H1 and X.')).toBeOnTheScreen();
  fireEvent.press(screen.getByText('Not scheduled'));
  // Off again, because the schedule overrides the user's choice without writing over it.
  expect(isOn()).not.toBeChecked();
});

it('edits with the version that was opened, and stays with what was typed when that is refused', async () => {
  const server = await openForm(
    { product: { ...NIRVAQ, version: 7 }, focus: 'hsn' },
    {
      'PUT /api/v1/catalog/products/p1': () => {
        throw refusal(409, { code: 'concurrency_conflict', detail: 'Someone else changed this.' });
      },
    },
  );
  // The focus param opens the picker without a press, so it has to be closed before the form is
  // used.
  expect(await screen.findByTestId('hsn-search')).toHaveProp('value', '30049099');
  fireEvent.press(screen.getByLabelText('Close'));
  type('product-name', 'Nirvaq 250');
  await press('product-save');
  expect(await screen.findByText(/What you typed is kept/)).toBeOnTheScreen();
  expect(screen.getByTestId('product-name')).toHaveProp('value', 'Nirvaq 250');
  // The outer toEqual pins the body to these two keys, with the version that the form was opened
  // with.
  expect(server.sent('PUT')[0]?.body).toEqual({
    version: 7,
    product: expect.objectContaining({ name: 'Nirvaq 250' }),
  });
});
