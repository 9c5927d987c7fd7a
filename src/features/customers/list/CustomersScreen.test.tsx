/*
 * Renders the customers screen in the app against a fake server and checks what a cashier can see
 * and reach from the list. `openList` waits for the first customer, so each test starts from a
 * loaded list and then types or presses.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';

import { CASHIER, fakeServer } from '@/testing/fakeServer';
import { pageOf } from '@/testing/products';
import { renderInApp } from '@/testing/renderInApp';

import { CustomersScreen } from './CustomersScreen';

const ASHA = { id: 'asha', name: 'Asha Rao', mobile: '9820012345', gstin: null };

async function openList(orgWidePermissions: string[] = []) {
  // A searched path finds nobody, while the plain list returns one row of a claimed 120, which is
  // enough to make the list count as cut.
  const server = fakeServer(
    {
      'GET /api/v1/customers': ({ path }) =>
        path.includes('search=') ? pageOf([]) : { ...pageOf([ASHA]), totalCount: 120 },
    },
    { ...CASHIER, orgWidePermissions },
  );
  await renderInApp(CustomersScreen, { server, routes: ['CustomerDetail', 'CustomerForm', 'Receivables'] });
  await screen.findByText('Asha Rao');
  return server;
}

const search = (text: string) => fireEvent.changeText(screen.getByTestId('customer-list-search'), text);
const press = (text: string) => act(async () => void fireEvent.press(screen.getByText(text)));

it('says that there are more customers than it shows, and opens the one that is pressed', async () => {
  await openList();
  expect(screen.getByText('1 of 120')).toBeOnTheScreen();
  expect(screen.getByText('Showing 1 of 120 · search to narrow')).toBeOnTheScreen();
  // This cashier has no `customers.manage`, so the import tile is hidden.
  expect(screen.queryByText('Import customers')).toBeNull();
  await press('Asha Rao');
  expect(screen.getByText('CustomerDetail')).toBeOnTheScreen();
});

it('searches once the typing pauses, and offers to add whom it does not find', async () => {
  const server = await openList(['customers.manage']);
  search('ra');
  search('ram ');
  await screen.findByText('No customer matches “ram”');
  // Two texts were typed but one search was sent, and the trailing space of "ram " is gone from
  // the message.
  expect(server.sent('GET /api/v1/customers?pageSize=50&search=')).toHaveLength(1);
  await press('Add “ram”');
  await waitFor(() => expect(screen.getByText('CustomerForm')).toBeOnTheScreen());
});

it('lets who may not add customers only search again', async () => {
  await openList();
  search('98200 1');
  await screen.findByText('No customer matches “98200 1”');
  expect(screen.queryByText(/^Add/)).toBeNull();
  // Clearing brings back the unsearched answer, the one that contains Asha.
  await press('Clear search');
  expect(await screen.findByText('Asha Rao')).toBeOnTheScreen();
});
