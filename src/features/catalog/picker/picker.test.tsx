/*
 * Renders the product picker dialog and the search pane beside the bill in the app, with a fake
 * server and, where needed, a fake scanner. Each test goes through the screen by typing, tapping
 * or scanning, and then checks what reached the callbacks, what was asked of the server and what
 * is told to the user. The tests about late products hold the answers back as unresolved promises
 * and release them by hand, which fixes the order of arrival. The helpers at the top give two
 * products and a set of default answers, and a test replaces just the answers it is about.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { useState } from 'react';
import { Text } from 'react-native';

import type { BarcodeScanner } from '@/devices/scanning/scanResult';
import { fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { pageOf, summaryOf, testProduct } from '@/testing/products';
import { renderInApp } from '@/testing/renderInApp';

import { ProductPicker } from './ProductPicker';
import { ProductSearchPane } from './ProductSearchPane';
import type { Product } from '../products/product';

/**
 * The shelf code shows in the pane's row text, "A4 · Paracetamol · Strip of 10", while the
 * picker's row is expected without it.
 */
const dolo = testProduct({ id: 'dolo', name: 'Dolo 650', shelfCode: 'A4' });
/** Printed on the box. */
const BOX_CODE = '8904510210176';
/**
 * Index 0 becomes the strip, azee-0, with 10 units and the default mark; index 1 becomes the box,
 * azee-1, with 100 units. The barcode below belongs to the box, so a test can tell the scanned
 * pack from the default one.
 */
const [strip, box] = ['Strip of 10', 'Box of 10 strips'].map((name, index) => ({
  id: `azee-${index}`,
  name,
  unitsPerPack: index ? 100 : 10,
  isDefault: !index,
  isActive: true,
}));
const azee = testProduct({
  id: 'azee',
  name: 'Azee 500',
  genericName: null,
  requiresPrescription: true,
  packs: [strip!, box!],
  barcodes: [{ id: 'code', code: BOX_CODE, kind: 'Gtin', packName: 'Box of 10 strips', isActive: true }],
});

/**
 * The async act lets promises that are already settled run on before the test goes on, so an
 * answer that is not held back has been dealt with when the next line looks at the screen.
 */
const press = (target: Parameters<typeof fireEvent.press>[0]) =>
  act(async () => void fireEvent.press(target));

/** The text is typed and sent with the return key, as a hardware scanner does. */
async function enter(testID: string, text: string) {
  // The text has to be in the field's state before the return key is sent, because a lookup may
  // empty the field or put the text back.
  fireEvent.changeText(screen.getByTestId(testID), text);
  await act(async () => fireEvent(screen.getByTestId(testID), 'submitEditing', { nativeEvent: { text } }));
}

/**
 * The given answers are spread last, so they replace a default with the same route. The product
 * list ignores the search text: dolo and azee come back whatever is typed.
 */
const shop = (answers: Answers = {}) =>
  fakeServer({
    'GET /api/v1/catalog/products': () => pageOf([dolo, azee].map(summaryOf)),
    'GET /api/v1/catalog/products/dolo': () => dolo,
    'GET /api/v1/catalog/products/azee': () => azee,
    // This answer names the product but does not hold it, so a barcode lookup also needs the
    // product's own route above. Codes without an entry serve as the unknown ones.
    [`GET /api/v1/catalog/barcodes/${BOX_CODE}`]: () => ({ productId: 'azee', productName: 'Azee 500' }),
    ...answers,
  });

/** A live camera in whose cart lie two packs of each product, and one that is no longer sold. */
const scannerWith = (...products: Product[]): BarcodeScanner => ({
  // Gives no result; the products in these tests come through the session instead.
  scan: async () => null,
  session: async ({ onCommit }) => {
    // The session commits by itself as soon as it is started, so a call of onScanAdd also proves
    // that a session was begun.
    await onCommit(
      products.map((product) => ({ product, quantity: 2, batchId: null })),
      ['Old syrup'],
    );
    // Counts packs, not products: two products with two packs each give 4.
    return { added: 2 * products.length };
  },
});

describe('the product picker', () => {
  async function openPicker(answers: Answers = {}, props = {}) {
    const server = shop(answers);
    const onPick = jest.fn();
    const onDismiss = jest.fn();
    await renderInApp(<ProductPicker visible onPick={onPick} onDismiss={onDismiss} {...props} />, { server });
    await screen.findByTestId('product-picker-search');
    return { server, onPick, onDismiss };
  }

  test('shows the first products at once; a double tap picks one', async () => {
    // Replaced once the product is asked for; until then a call does nothing.
    let arrive: (product: Product) => void = () => {};
    const { onPick } = await openPicker({
      'GET /api/v1/catalog/products/dolo': () => new Promise((resolve) => (arrive = resolve)),
    });
    expect(await screen.findByText('Paracetamol · Strip of 10')).toBeOnTheScreen();
    await press(screen.getByTestId('product-picker-dolo'));
    // The second tap falls while the first product is still on its way. With an immediate answer
    // the first pick would be over, and this would count as a new one.
    await press(screen.getByTestId('product-picker-dolo'));
    await act(async () => arrive(dolo));
    expect(onPick.mock.calls).toEqual([[dolo]]);

    // The caller left it open: the next pick begins with the last one.
    expect(screen.getByTestId('product-picker-recent-dolo')).toBeOnTheScreen();
    expect(screen.getByText('From the catalog')).toBeOnTheScreen();
  });

  test('a tap on another product corrects a slip, however slowly both arrive', async () => {
    // Keyed by product id, so that the test can release the answers in another order than they
    // were asked for.
    const arrive: Record<string, () => void> = {};
    const slowly = (product: Product) => () =>
      new Promise<Product>((resolve) => (arrive[product.id] = () => resolve(product)));
    const { onPick } = await openPicker({
      'GET /api/v1/catalog/products/dolo': slowly(dolo),
      'GET /api/v1/catalog/products/azee': slowly(azee),
    });
    await press(await screen.findByTestId('product-picker-dolo'));
    await press(screen.getByTestId('product-picker-azee'));
    await act(async () => arrive.azee?.());
    // The corrected product comes last on purpose. In useProductSearch the last tap is already
    // cleared by then, so only the mark on dolo's own tap keeps it from being picked.
    await act(async () => arrive.dolo?.());
    expect(onPick.mock.calls).toEqual([[azee]]);
  });

  test('looks up a typed barcode with the pack that it is printed on, and tells when no product has it', async () => {
    const { onPick } = await openPicker();
    await enter('product-picker-search', '8904510210169');
    expect(screen.getByText('No product has the barcode 8904510210169.')).toBeOnTheScreen();
    expect(screen.getByTestId('product-picker-search')).toHaveDisplayValue('');

    // The space in front must not spoil the code. The barcode's pack name is that of the box, so
    // the expected pack is azee-1 and not the default azee-0.
    await enter('product-picker-search', ` ${BOX_CODE}`);
    expect(onPick).toHaveBeenCalledWith(azee, box?.id);
  });

  test('a name that is no barcode stays a search', async () => {
    const { server } = await openPicker();
    await enter('product-picker-search', 'dolo');
    // The return key does send the name as a code once, but a failed lookup of a text that doesn't
    // look like a barcode gives no message.
    expect(server.sent('GET /api/v1/catalog/barcodes/dolo')).toHaveLength(1);
    expect(screen.queryByText(/barcode dolo/)).toBeNull();
    await waitFor(() =>
      expect(server.sent('GET /api/v1/catalog/products?pageSize=20&search=dolo')).toHaveLength(1),
    );
  });

  // The edge lies at a full page: 19 products are surely all there are, while 20 may have been cut
  // off by the page size.
  test.each([
    [19, 0],
    [20, 1],
  ])('of %i products it tells %i times that there may be more', async (count, notes) => {
    const many = Array.from({ length: count }, (_, n) =>
      summaryOf(testProduct({ id: `p${n}`, name: `Product ${n}` })),
    );
    await openPicker({ 'GET /api/v1/catalog/products': () => pageOf(many) });
    // Without this wait the row that expects no note would pass before the products had arrived.
    await screen.findByText('Product 0');
    expect(screen.queryAllByText('Showing first 20 · type more to narrow')).toHaveLength(notes);
  });

  test('tells a user who may not search products so, and nothing else', async () => {
    await openPicker({
      'GET /api/v1/catalog/products': () => {
        // The detail differs from the text the screen should show, so the test can tell the
        // picker's own wording from the server's.
        throw refusal(403, { code: 'forbidden', detail: 'Not allowed.' });
      },
    });
    expect(await screen.findByText("Your role can't search products.")).toBeOnTheScreen();
    expect(screen.queryByText('Not allowed.')).toBeNull();
  });

  test('opened for scanning, hands over what the session collected and closes', async () => {
    const onScanAdd = jest.fn();
    const onDismiss = jest.fn();
    await renderInApp(
      <ProductPicker visible scanFirst onPick={jest.fn()} onScanAdd={onScanAdd} onDismiss={onDismiss} />,
      { server: shop(), devices: { barcodeScanner: scannerWith(dolo) } },
    );
    await waitFor(() => expect(onDismiss).toHaveBeenCalledTimes(1));
    // The brackets are, from the outside in, the calls, the arguments of the one call, and its
    // list of items. The names of products no longer sold travel as the second argument.
    expect(onScanAdd.mock.calls).toEqual([[[{ product: dolo, quantity: 2, batchId: null }], ['Old syrup']]]);
  });

  test('drawn ahead, it has the first products at once, and asks and scans again when it opens', async () => {
    function Bill() {
      const [isOpen, setIsOpen] = useState(false);
      return (
        <>
          <Text onPress={() => setIsOpen(true)}>Scan</Text>
          <ProductPicker
            prepared
            visible={isOpen}
            scanFirst
            onPick={jest.fn()}
            onScanAdd={onScanAdd}
            onDismiss={jest.fn()}
          />
        </>
      );
    }
    const server = shop();
    // Bill uses this name above its declaration. That works because Bill first runs when it is
    // rendered below.
    const onScanAdd = jest.fn();
    await renderInApp(<Bill />, { server, devices: { barcodeScanner: scannerWith(dolo) } });
    await screen.findByTestId('product-picker-search');
    await waitFor(() =>
      expect(server.sent('GET /api/v1/catalog/products?pageSize=20&sortBy=sales')).toHaveLength(1),
    );
    // Being drawn while not visible may fetch products but must not start the scanner.
    expect(onScanAdd).not.toHaveBeenCalled();

    await press(screen.getByText('Scan'));
    // The second request shows that opening asks afresh instead of relying on the list fetched
    // ahead.
    expect(server.sent('GET /api/v1/catalog/products?pageSize=20&sortBy=sales')).toHaveLength(2);
    expect(onScanAdd).toHaveBeenCalledTimes(1);
  });
});

describe('the search beside the bill', () => {
  /** A counter with several bills. */
  function Counter({ put }: { put: (bill: number, product: Product) => void }) {
    // Each render hands the pane a new onPick that holds the current bill, so the number given to
    // put tells from which render the function came.
    const [bill, setBill] = useState(1);
    return (
      <>
        <Text onPress={() => setBill(bill + 1)}>Next customer</Text>
        <ProductSearchPane onPick={(product) => put(bill, product)} onScanAdd={jest.fn()} />
      </>
    );
  }

  test('a product that arrives late goes on the bill of the tap', async () => {
    let arrive: (product: Product) => void = () => {};
    const server = shop({
      'GET /api/v1/catalog/products/dolo': () => new Promise((resolve) => (arrive = resolve)),
    });
    const put = jest.fn();
    await renderInApp(<Counter put={put} />, { server });
    expect(await screen.findByText('A4 · Paracetamol · Strip of 10')).toBeOnTheScreen();
    await press(screen.getByTestId('billing-search-item-dolo'));
    // While nothing new is typed, the pane locks the other rows until the tapped product is there.
    expect(screen.getByTestId('billing-search-item-azee')).toBeDisabled();

    // Bill 2 is open when the product arrives, yet it must be put on bill 1, where the tap was
    // made.
    await press(screen.getByText('Next customer'));
    await act(async () => arrive(dolo));
    expect(put.mock.calls).toEqual([[1, dolo]]);
    expect(screen.getByTestId('billing-search-recent-dolo')).toBeEnabled();
  });

  test('the next medicine can be looked for while the first is on its way; what fails to come is looked for again', async () => {
    const ends: Record<string, (product?: Product) => void> = {};
    const slowly = (id: string) => () =>
      new Promise((resolve, fail) => {
        // Called with a product it delivers it; called with nothing it fails as a lost connection
        // does.
        ends[id] = (product) => (product ? resolve(product) : fail(new TypeError('Network request failed')));
      });
    const server = shop({
      'GET /api/v1/catalog/products/dolo': slowly('dolo'),
      'GET /api/v1/catalog/products/azee': slowly('azee'),
    });
    const put = jest.fn();
    await renderInApp(<Counter put={put} />, { server });
    const search = await screen.findByTestId('billing-search');
    fireEvent.changeText(search, 'do');
    await press(await screen.findByTestId('billing-search-item-dolo'));
    expect(search).toHaveDisplayValue('');
    // Typing ends the first tap in useProductSearch, so the tap on azee is a new pick and does not
    // correct dolo.
    fireEvent.changeText(search, 'az');
    await press(screen.getByTestId('billing-search-item-azee'));
    await act(async () => ends.dolo?.(dolo));
    expect(put.mock.calls).toEqual([[1, dolo]]);

    // The tap had emptied the field. Since nothing was typed after it, the failed search text "az"
    // comes back.
    await act(async () => ends.azee?.());
    expect(search).toHaveDisplayValue('az');
  });

  test('a scanner that types codes adds one product after the other', async () => {
    const put = jest.fn();
    await renderInApp(<Counter put={put} />, { server: shop() });
    await enter('billing-search', BOX_CODE);
    // Somebody had looked for a name before.
    await enter('billing-search', `dolo${BOX_CODE}`);
    await enter('billing-search', '12345670');
    // Two scans of the same box count twice, since the guard against double taps covers taps only.
    // The unknown third code adds no call.
    expect(put.mock.calls).toEqual([
      [1, azee],
      [1, azee],
    ]);
    expect(screen.getByText('No product has the barcode 12345670.')).toBeOnTheScreen();
  });

  test("the shop's own codes can be scanned faster than their products arrive", async () => {
    const arrivals: (() => void)[] = [];
    const slowly = (productId: string) => () =>
      new Promise((resolve) => arrivals.push(() => resolve({ productId, productName: productId })));
    const put = jest.fn();
    await renderInApp(<Counter put={put} />, {
      server: shop({
        'GET /api/v1/catalog/barcodes/SHELF-1': slowly('dolo'),
        'GET /api/v1/catalog/barcodes/SHELF-2': slowly('azee'),
      }),
    });
    for (const code of ['SHELF-1', 'SHELF-2']) {
      // Puts the code behind whatever the field still holds, as a scanner would. If the first code
      // were not removed at once, the second entry would read "SHELF-1SHELF-2".
      await enter('billing-search', screen.getByTestId('billing-search').props.value + code);
    }
    await act(async () => arrivals.forEach((arrive) => arrive()));
    expect(put.mock.calls).toEqual([
      [1, dolo],
      [1, azee],
    ]);
  });

  test('a code that nobody knows is still told when the next pack is scanned at once', async () => {
    const put = jest.fn();
    await renderInApp(<Counter put={put} />, { server: shop() });
    await enter('billing-search', '12345670');
    await enter('billing-search', BOX_CODE);
    expect(put).toHaveBeenCalledTimes(1);
    // The next scan clears the message in the pane. It had stood for less than the 3000 ms that
    // useProductSearch allows for reading, so it is shown again as a toast.
    expect(screen.getByTestId('toast')).toHaveTextContent(/No product has the barcode 12345670\./);
  });

  test('what a scan session collected goes on the bill, the last product first among the recent ones', async () => {
    const onScanAdd = jest.fn();
    await renderInApp(<ProductSearchPane onPick={jest.fn()} onScanAdd={onScanAdd} />, {
      server: shop(),
      devices: { barcodeScanner: scannerWith(dolo, azee) },
    });
    await press(screen.getByRole('button', { name: 'Scan barcode' }));
    expect(onScanAdd).toHaveBeenCalledTimes(1);
    // Collects the ids in the order they are drawn. The session gave dolo and then azee, and the
    // one remembered last comes first.
    const recent = screen.getAllByTestId(/^billing-search-recent-/).map(({ props }) => props.testID);
    expect(recent).toEqual(['billing-search-recent-azee', 'billing-search-recent-dolo']);
  });

  test.each([
    ['', 'No products yet. Add them in Products.'],
    ['xyz', 'No matching products.'],
  ])('a search for %p without results says so', async (text, told) => {
    await renderInApp(<Counter put={jest.fn()} />, {
      server: shop({ 'GET /api/v1/catalog/products': () => pageOf([]) }),
    });
    // The first row types nothing, so it tests the list that the pane shows by itself.
    if (text) fireEvent.changeText(screen.getByTestId('billing-search'), text);
    expect(await screen.findByText(told)).toBeOnTheScreen();
  });
});
