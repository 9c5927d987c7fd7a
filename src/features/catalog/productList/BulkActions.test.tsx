/*
 * Takes one bulk change of shelf codes through the whole catalogue screen against a fake server:
 * picking, asking, confirming, the message afterwards and the request that was sent.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { cashierWith, fakeServer } from '@/testing/fakeServer';
import { pageOf, summaryOf, testProduct } from '@/testing/products';
import { renderInApp } from '@/testing/renderInApp';

import { CatalogScreen } from './CatalogScreen';

const MANAGER = cashierWith('catalog.manage');

const NAMES = ['Aspirin', 'Cetirizine', 'Ibuprofen', 'Loratadine', 'Paracetamol'];
/**
 * The ids follow the order of the names, so Cetirizine is p1, the id that must be absent from the
 * request.
 */
const PRODUCTS = NAMES.map((name, index) => summaryOf(testProduct({ id: `p${index}`, name })));

const press = (text: string) => act(async () => void fireEvent.press(screen.getByText(text)));

it('puts all picked products on one shelf, and asks with their names first', async () => {
  const server = fakeServer(
    {
      'GET /api/v1/catalog/products': () => pageOf(PRODUCTS),
      'POST /api/v1/catalog/products/bulk': () => ({ updated: 3 }),
    },
    MANAGER,
  );
  await renderInApp(CatalogScreen, { server });
  await screen.findByText('Aspirin');
  await press('Select');
  await press('Select all shown');
  await press('Cetirizine');
  expect(screen.getByRole('checkbox', { name: /Cetirizine/ })).not.toBeChecked();
  expect(screen.getByText('4 selected')).toHaveProp('accessibilityLiveRegion', 'polite');

  await press('Set shelf code');
  expect(screen.getByText(/^On 4 products: Aspirin, Ibuprofen, Loratadine and 1 more\. /)).toBeOnTheScreen();
  // Typed with spaces and in small letters on purpose: the request carries the trimmed "aa1",
  // while the message shows "AA1".
  fireEvent.changeText(screen.getByTestId('bulk-shelf'), ' aa1 ');
  await press('Set on 4 products');
  // The 3 is the server's count of updated products, not the 4 that were asked for.
  expect(await screen.findByText('Shelf AA1 set on 3 products')).toBeOnTheScreen();
  // The button that starts picking is back, so the selection has ended.
  expect(screen.getByText('Select')).toBeOnTheScreen();
  expect(server.sent('POST /api/v1/catalog/products/bulk')[0]?.body).toEqual({
    products: ['p0', 'p2', 'p3', 'p4'].map((id) => ({ id, version: 1 })),
    hsnCode: null,
    manufacturerId: null,
    shelfCode: 'aa1',
  });
});
