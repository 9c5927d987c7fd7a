/*
 * Runs the stock home screen in the app against a fake server and a fake hub, and checks what a
 * user sees after loading, after a change of branch and with different permissions, and when stock
 * changes. openHome sets up each test and returns only when figures are on the screen. The server
 * it hands back records the requests, which is how a reload is noticed.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { useAuth } from '@/session/useAuth';
import { fakeHub } from '@/testing/fakeHub';
import { CASHIER, fakeServer, refusal } from '@/testing/fakeServer';
import { pageOf } from '@/testing/products';
import { renderInApp } from '@/testing/renderInApp';

import { StockHomeScreen } from './StockHomeScreen';

const [KOTHRUD] = CASHIER.branches;
/**
 * A second branch to switch to, which differs from the first only in id, name and code.
 */
const BANER = { ...KOTHRUD, branchId: 'branch-2', name: 'Baner', code: 'BNR' };

const ROUTES = ['AdjustmentForm', 'Adjustments', 'ExpiringStock', 'Locations', 'ShelfMove'] as const;

/**
 * isDown is a function because it is asked at each request: a test can load the screen first and
 * let the server fail later. Both branches get the same permissions, so a switch changes nothing
 * but the stock.
 */
async function openHome(permissions: string[], { isDown = (): boolean => false, hub = fakeHub() } = {}) {
  const server = fakeServer(
    {
      'GET /api/v1/inventory/expiring': () => {
        // Only this request fails; low stock and adjustments still answer.
        if (isDown()) throw refusal(500);
        const batch = { productId: 'dolo', productName: 'Dolo 650', batchId: 'B1', batchNumber: 'B1' };
        const expiring = { ...batch, expiryDate: '2026-03-31', status: 'NearExpiry', baseUnit: 'Tablet' };
        // Two rows with the same batchId, one for each place, which must count as one batch.
        return ['Shop floor', 'Rack A'].map((name) => {
          return { ...expiring, locationId: name, locationName: name, onHand: 10 };
        });
      },
      'GET /api/v1/inventory/low-stock': () => [{}, {}],
      'GET /api/v1/inventory/adjustments': () => ({ ...pageOf([]), totalCount: 7 }),
    },
    { ...CASHIER, branches: [KOTHRUD, BANER].map((branch) => ({ ...branch, permissions })) as never },
  );
  // The button calls selectBranch from useAuth, so it has to be rendered inside the app next to
  // the screen.
  function Home(props: never) {
    const { selectBranch } = useAuth();
    return (
      <>
        <AppButton title="Go to Baner" onPress={() => void selectBranch('branch-2')} />
        <StockHomeScreen {...(props as Parameters<typeof StockHomeScreen>[0])} />
      </>
    );
  }
  await renderInApp(Home, { server, hub, routes: [...ROUTES] });
  // This text comes with the loaded figures, so no test starts while the tiles are still empty.
  await screen.findByText(/waiting for approval/);
  return { server, hub };
}

it('counts a batch once that lies in two places', async () => {
  await openHome(['inventory.view']);
  // The server sends two rows, yet the tile must say 1 expiring soon.
  expect(screen.getByTestId('stock-expiring')).toHaveProp(
    'accessibilityLabel',
    expect.stringContaining('0 expired · 1 expiring soon'),
  );
});

it('shows nothing of one branch under the name of another', async () => {
  let isDown = false;
  await openHome(['inventory.view'], { isDown: () => isDown });
  expect(screen.getByTestId('stock-adjustments')).toHaveProp(
    'accessibilityLabel',
    expect.stringContaining('7'),
  );
  // Set only now, so that the 7 adjustments of the first branch are already on the screen and
  // could wrongly stay there.
  isDown = true;
  await act(async () => void fireEvent.press(screen.getByText('Go to Baner')));
  expect(await screen.findByText('At Baner')).toBeOnTheScreen();
  expect(await screen.findByText("Couldn't load this")).toBeOnTheScreen();
  // The name has changed and loading has failed, so the old tile must be gone rather than stand
  // under the new name.
  expect(screen.queryByTestId('stock-adjustments')).toBeNull();
});

it.each([
  [['inventory.view'], ['stock-locations']],
  [
    ['inventory.view', 'inventory.adjust', 'catalog.manage', 'catalog.view'],
    ['stock-opening', 'stock-locations', 'stock-shelf-move'],
  ],
])('offers who holds %p only what they may do', async (permissions, expected) => {
  // Neither set of permissions holds purchases.create, so stock-receive is looked for but never
  // expected.
  await openHome(permissions);
  const offered = ['stock-receive', 'stock-opening', 'stock-locations', 'stock-shelf-move'];
  expect(offered.filter((testID) => screen.queryByTestId(testID))).toEqual(expected);
  // The notice about searching must appear exactly when catalog.view is missing, so this one check
  // covers both cases.
  expect(screen.queryByText("Your role can't search products.") === null).toBe(
    permissions.includes('catalog.view'),
  );
});

it('follows what happens to the stock of its own branch', async () => {
  const { server, hub } = await openHome(['inventory.view']);
  // The request for expiring stock stands for a load of the screen.
  const loads = () => server.sent('GET /api/v1/inventory/expiring').length;
  const before = loads();
  // News of the other branch comes first and must leave the number of loads as it was.
  await act(async () => hub.notify({ type: 'stock.changed', branchId: 'branch-2' }));
  expect(loads()).toBe(before);
  // The same message for the branch on show brings one more load, which is waited for because it
  // doesn't start at once.
  await act(async () => hub.notify({ type: 'stock.changed', branchId: KOTHRUD?.branchId }));
  await waitFor(() => expect(loads()).toBe(before + 1));
});
