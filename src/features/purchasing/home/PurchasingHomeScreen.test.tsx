/*
 * Renders the purchasing home against a fake server and checks which figures, tiles and requests
 * result from the user's rights and the screens that exist.
 */
import { screen } from '@testing-library/react-native';

import { cashierWith, fakeServer, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { PurchasingHomeScreen } from './PurchasingHomeScreen';

const openHome = async (answers: Answers, ...permissions: string[]) => {
  const server = fakeServer(answers, cashierWith(...permissions));
  // Only these routes exist in the tests, so anything that leads to another screen has to be
  // absent.
  await renderInApp(PurchasingHomeScreen, { server, routes: ['Receipts', 'ReceiptForm', 'Orders'] });
  await screen.findByTestId('purchasing-kpi-owed');
  return server;
};

it('shows what waits, and offers what there is and what the user may do', async () => {
  await openHome(
    {
      'GET /api/v1/purchasing/payables': () => [],
      'GET /api/v1/purchasing/receipts': () => ({ items: [], totalCount: 3 }),
      'GET /api/v1/purchasing/orders': () => ({
        items: ['Draft', 'Sent', 'Received'].map((status, index) => ({ id: `o${index}`, status })),
        totalCount: 60,
      }),
    },
    'purchases.view',
    'purchases.create',
  );
  expect(await screen.findByLabelText('Drafts to post, 3')).toBeOnTheScreen();
  // Draft and Sent count as open and Received doesn't, which makes 2; the total of 60 exceeds the
  // 50 that were looked at, hence the caption.
  expect(await screen.findByLabelText('Open orders, 2, Among the latest 50 orders')).toBeOnTheScreen();
  expect(screen.getByText('3 drafts')).toBeOnTheScreen();
  expect(screen.getByLabelText('You owe, ₹0.00')).toBeOnTheScreen();
  // Nothing is owed, so there is no chart of when it falls due.
  expect(screen.queryByTestId('purchasing-ageing')).toBeNull();
  expect(screen.getByTestId('purchasing-receive')).toBeOnTheScreen();
  // The user holds the right for it, but InvoiceImport isn't among the routes.
  expect(screen.queryByTestId('purchasing-import-invoice')).toBeNull();
});

it('asks for nothing that the user may not see', async () => {
  const server = await openHome({});
  // A dash, not ₹0.00: the amount is unknown rather than nil.
  expect(screen.getByLabelText('You owe, —')).toBeOnTheScreen();
  expect(screen.queryByText('Quick actions')).toBeNull();
  expect(server.sent('GET /api/v1/purchasing')).toEqual([]);
});
