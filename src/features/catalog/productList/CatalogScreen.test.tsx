/*
 * Tests the catalogue screen against a fake server: its filters, the late arrival of inactive
 * products, and barcodes that are scanned, found or refused. A shared helper opens the screen with
 * three active products and lets each test replace the answers for the barcode and for the
 * inactive list.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { scanTaker } from '@/platform/scanTaker';
import { cashierWith, fakeServer, refusal } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { CatalogScreen } from './CatalogScreen';

const MANAGER = cashierWith('catalog.manage');

const PARACETAMOL = {
  id: 'p1',
  name: 'Paracetamol 650 mg Tablets',
  baseUnit: 'Tablet',
  requiresPrescription: false,
  isActive: true,
  incomplete: false,
};
const ALPRAZOLAM = {
  ...PARACETAMOL,
  id: 'p2',
  name: 'Alprazolam 0.5 mg Tablets',
  requiresPrescription: true,
};
/**
 * The only product marked incomplete, so it alone must remain when the list is narrowed to those.
 */
const ZINC = { ...PARACETAMOL, id: 'p3', name: 'Zinc Sulphate 20 mg Tablets', incomplete: true };

/**
 * By default the barcode belongs to p1. The second answer is registered only when given, for the
 * request that includes inactive products.
 */
async function openProducts(
  findBarcode: () => unknown = () => ({ productId: 'p1' }),
  inactive?: () => unknown,
) {
  const server = fakeServer(
    {
      'GET /api/v1/catalog/products': () => ({
        items: [PARACETAMOL, ALPRAZOLAM, ZINC],
        page: 1,
        totalCount: 3,
      }),
      ...(inactive && { 'GET /api/v1/catalog/products?pageSize=50&includeInactive=true': inactive }),
      'GET /api/v1/catalog/barcodes/12345670': findBarcode,
    },
    MANAGER,
  );
  await renderInApp(CatalogScreen, { server, routes: ['ProductDetail', 'ProductForm'] });
  await screen.findByText(PARACETAMOL.name);
  return server;
}

const press = (text: string) => act(async () => void fireEvent.press(screen.getByText(text)));

/**
 * Acts like a scanner that works as a keyboard: the code arrives as text in the search field,
 * followed by the enter key.
 */
async function scan(code: string) {
  const field = screen.getByTestId('product-search');
  await act(async () => void fireEvent.changeText(field, code));
  await act(async () => void fireEvent(field, 'submitEditing', { nativeEvent: { text: code } }));
}

it('leads to the products that can not be billed yet', async () => {
  await openProducts();
  await press('Show them');
  expect(screen.getByText(ZINC.name)).toBeOnTheScreen();
  expect(screen.queryByText(PARACETAMOL.name)).toBeNull();
  // Choosing another filter replaces the first one: this product is not incomplete, so it would
  // stay hidden if both applied.
  await press('Prescription');
  expect(screen.getByText(ALPRAZOLAM.name)).toBeOnTheScreen();
});

it('says nothing about inactive products before they have come', async () => {
  // Holds the promise's resolve function, so that the test decides when the server answers.
  let arrive: (answer: unknown) => void = () => undefined;
  const old = { ...ZINC, id: 'p4', name: 'Ranitidine 150 mg Tablets', isActive: false };
  await openProducts(undefined, () => new Promise((resolve) => (arrive = resolve)));
  await press('Inactive');
  // While the answer is open, the earlier list stays instead of a claim that there are no inactive
  // products.
  expect(screen.getByText(PARACETAMOL.name)).toBeOnTheScreen();
  // The answer mixes active and inactive products, so the screen itself has to leave out the
  // active one.
  await act(async () => arrive({ items: [PARACETAMOL, old], page: 1, totalCount: 2 }));
  expect(await screen.findByText(`${old.name} (inactive)`)).toBeOnTheScreen();
  expect(screen.queryByText(PARACETAMOL.name)).toBeNull();
});

// The second way hands the code to the scan taker directly, without touching the search field;
// both must end on the product's page.
it.each([
  ['in the search', scan],
  ['anywhere else', (code: string) => act(async () => scanTaker().take(code))],
])('opens the product whose barcode a scanner types %s', async (_place, type) => {
  await openProducts();
  await type('12345670');
  expect(await screen.findByText('ProductDetail')).toBeOnTheScreen();
});

it.each([
  [404, 'No product has barcode 12345670.', true],
  [400, 'The server is busy.', false],
])(
  'after an answer of %i it says so, and offers a new product only for an unknown code',
  async (status, detail, offers) => {
    await openProducts(() => {
      // Thrown inside the handler, the refusal reaches the screen as a failed request with this
      // status and text.
      throw refusal(status, { detail });
    });
    await scan('12345670');
    expect(await screen.findByText(detail)).toBeOnTheScreen();
    // The query gives null for a missing button, so one comparison covers both the offered and the
    // withheld case.
    expect(screen.queryByText('Add as new product') !== null).toBe(offers);
  },
);
