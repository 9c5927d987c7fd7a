/*
 * Drives the product page through its real dialogs against a fake server, checking both what is
 * shown and what is sent. Each test opens the page with openPage, overriding just the answers it
 * cares about, then types and presses by test id, label or text. The cases cover a refused and
 * repeated pack, a rename that meets a colleague's change, a refused number of labels, and a user
 * without the right to manage.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { CASHIER, cashierWith, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { testProduct } from '@/testing/products';
import { renderInApp } from '@/testing/renderInApp';

import { ProductDetailScreen } from './ProductDetail';

const MANAGER = cashierWith('catalog.manage');

/**
 * Neither default nor retired, so its row has an edit button.
 */
const BOX = { id: 'box', name: 'Box', unitsPerPack: 100, isDefault: false, isActive: true };
const PARACETAMOL = testProduct({ id: 'p1', name: 'Paracetamol 650 mg Tablets', incomplete: true });
const PRODUCT = '/api/v1/catalog/products/p1';

/**
 * The given answers are spread last, so a test can replace the product's own GET as well as add
 * requests. It waits for the 'Barcodes' heading, which is drawn from a loaded product, so tests
 * start on a filled page.
 */
async function openPage(answers: Answers = {}, user = MANAGER) {
  const server = fakeServer({ [`GET ${PRODUCT}`]: () => PARACETAMOL, ...answers }, user);
  await renderInApp(ProductDetailScreen, { server, params: { id: 'p1' }, routes: ['ProductForm'] });
  await screen.findByText('Barcodes');
  return server;
}

/**
 * The async act lets promises started by the press settle before the test goes on.
 */
const press = (testID: string) => act(async () => void fireEvent.press(screen.getByTestId(testID)));

it('adds a pack; what the server refuses stays in the dialog as it was typed', async () => {
  // Counts the requests: the first is refused and the second succeeds, as when a user corrects the
  // field and tries again.
  let answers = 0;
  const server = await openPage({
    [`POST ${PRODUCT}/packs`]() {
      answers += 1;
      if (answers > 1) return { ...PARACETAMOL, packs: [...PARACETAMOL.packs, BOX] };
      throw refusal(422, { code: 'product_pack.units_invalid', errors: { unitsPerPack: ['1 to 100.'] } });
    },
  });
  await press('product-add-pack');
  fireEvent.changeText(screen.getByTestId('new-pack-name'), ' Box ');
  // Not a plain number, though JavaScript's Number would read it as 100; the body checked below
  // must hold 0.
  fireEvent.changeText(screen.getByTestId('new-pack-unitsPerPack'), '1e2');
  await press('new-pack-confirm');
  expect(await screen.findByText('1 to 100.')).toBeOnTheScreen();
  expect(server.sent(`POST ${PRODUCT}/packs`)[0]?.body).toEqual({ name: 'Box', unitsPerPack: 0 });

  // Just the count is typed again: the name has to have survived the refusal for the next request
  // to succeed as 'Box'.
  fireEvent.changeText(screen.getByTestId('new-pack-unitsPerPack'), '100');
  await press('new-pack-confirm');
  expect(await screen.findByText('Box (100 tablets)')).toBeOnTheScreen();
  expect(screen.getByText('Pack added')).toBeOnTheScreen();
});

it('leaves a pack the name that a colleague has given it, when nothing else was typed', async () => {
  // Read anew by product() at each request, so assigning it later plays the part of a colleague's
  // rename.
  let name = 'Box';
  const product = () => ({ ...PARACETAMOL, packs: [{ ...BOX, name }] });
  const server = await openPage({
    [`GET ${PRODUCT}`]: product,
    [`PUT ${PRODUCT}/packs/box`]: product,
  });
  fireEvent.press(screen.getByLabelText('Edit pack Box'));
  name = 'Carton';
  await act(async () => void fireEvent.press(await screen.findByText('Rename')));
  // The dialog opened with 'Box' and nothing was typed, so sending 'Box' back would undo the
  // colleague's 'Carton'.
  expect(server.sent(`PUT ${PRODUCT}/packs`)[0]?.body).toEqual({ name: 'Carton' });
});

it('says how many labels can be printed where the number is typed', async () => {
  await openPage({
    'POST /api/v1/catalog/labels/print/html': () => {
      throw refusal(400, { code: 'validation_failed', errors: { copies: ['From 1 to 480.'] } });
    },
  });
  await press('product-labels');
  // An empty field is sent as well; the limits come from the server's answer.
  fireEvent.changeText(screen.getByTestId('labels-copies'), '');
  await press('labels-confirm');
  expect(await screen.findByText('From 1 to 480.')).toBeOnTheScreen();
});

it('offers a cashier nothing to change', async () => {
  await openPage({}, CASHIER);
  expect(screen.getByText("Can't be billed until a manager adds its HSN code.")).toBeOnTheScreen();
  // queryByTestId gives null for a missing control, where getByTestId would throw.
  for (const control of ['product-edit', 'product-labels', 'product-add-pack', 'product-selling']) {
    expect(screen.queryByTestId(control)).toBeNull();
  }
});
