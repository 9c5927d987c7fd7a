/*
 * Types a minimum and a usual order into the reorder level dialog, saves, and checks both the body
 * of the PUT and whether the message about unreadable numbers appears.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { cashierWith, fakeServer } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { ReorderLevelCard } from './ReorderLevelCard';

// Each row holds the two typed texts and the quantities expected in the request, with null where
// nothing may be sent. An order of "0" goes out as null, while a minimum of "0" stays 0.
it.each([
  ['12.5', '', { minimumQuantity: 12.5, reorderQuantity: null }],
  ['0', '0', { minimumQuantity: 0, reorderQuantity: null }],
  ['20', '100', { minimumQuantity: 20, reorderQuantity: 100 }],
  ['1,000', '', null],
  ['', '100', null],
  ['20', '-5', null],
])('with a minimum of "%s" and a usual order of "%s" it sends %p', async (minimum, usualOrder, sent) => {
  const server = fakeServer(
    {
      'GET /api/v1/inventory/reorder-levels': () => [],
      'PUT /api/v1/inventory/reorder-levels': ({ body }) => body,
    },
    cashierWith('inventory.adjust'),
  );
  // With a level of null the card offers its edit button, and the dialog starts without a saved
  // level.
  const reorder = {
    status: 'ready',
    level: null,
    reload: async () => undefined,
    putInPlace: () => undefined,
  };
  await renderInApp(
    <ReorderLevelCard productId="p1" baseUnit="Tablet" sellable={0} reorder={reorder as never} />,
    { server },
  );
  fireEvent.press(await screen.findByTestId('reorder-level-edit'));
  fireEvent.changeText(await screen.findByTestId('reorder-minimum'), minimum);
  fireEvent.changeText(screen.getByTestId('reorder-quantity'), usualOrder);
  // The async `act` lets the promises started by the press settle before the request is looked at.
  await act(async () => void fireEvent.press(screen.getByText('Save')));

  // When nothing was sent, `request` is undefined, and so is the expected body.
  const [request] = server.sent('PUT');
  expect(request?.body).toEqual(sent ? { branchId: 'branch-1', productId: 'p1', ...sent } : undefined);
  expect(screen.queryByText('Enter the minimum (and reorder quantity, if any) as numbers.') !== null).toBe(
    !sent,
  );
});
