/*
 * Checks how locations are arranged into a tree, and what the screen shows to users with and
 * without the right to manage them. The tree test works on plain data; the others render the
 * screen against a fake server.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { CASHIER, fakeServer, refusal } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { locationTree, type Location } from './location';
import { LocationsScreen } from './LocationsScreen';

/**
 * The name doubles as the id, so a test can name a parent directly, as in parentId: 'Rack'. By
 * default this is an active shelf at the top level.
 */
const place = (name: string, change: Partial<Location> = {}): Location => ({
  id: name,
  name,
  code: null,
  kind: 'Shelf',
  parentId: null,
  path: name,
  isActive: true,
  isDefaultReceiving: false,
  version: 1,
  ...change,
});

// The input puts children before their parents, so the result can't simply follow the order of
// arrival.
it('puts places under those that they are in, and what was in a retired one at the top', () => {
  const tree = locationTree([
    place('Shelf 10', { parentId: 'Rack' }),
    place('Shelf 2', { parentId: 'Rack' }),
    place('Rack', { parentId: 'Shop' }),
    place('Shop'),
    place('Old room', { isActive: false }),
    place('Bin', { parentId: 'Old room' }),
  ]);
  // Depth and name in one string check nesting and order at once. Shelf 2 comes before Shelf 10,
  // which plain text order would reverse; Old room is missing, and its Bin stands at depth 0.
  expect(tree.map(({ location, depth }) => `${depth} ${location.name}`)).toEqual([
    '0 Bin',
    '0 Shop',
    '1 Rack',
    '2 Shelf 2',
    '2 Shelf 10',
  ]);
});

/**
 * Replaces the permissions in each of the cashier's branches, so the test's list is all that the
 * user may do there.
 */
async function openLocations(permissions: string[]) {
  const server = fakeServer(
    {
      'GET /api/v1/locations': () => [place('Shop', { isDefaultReceiving: true }), place('Room')],
      'POST /api/v1/locations/Room/default-receiving': () => {
        // Room is active and not the receiving place, so its menu offers the action that the
        // server then refuses.
        throw refusal(422, { detail: 'Activate the location before making it the default.' });
      },
    },
    { ...CASHIER, branches: CASHIER.branches.map((branch) => ({ ...branch, permissions })) },
  );
  await renderInApp(LocationsScreen, { server });
  // Waits for a loaded row; otherwise a check that something is absent could pass merely because
  // nothing had been drawn yet.
  await screen.findByTestId('location-Shop');
}

// The text expected at the end is the server's own detail, so this covers the way from the refusal
// to the message.
it('says why a place could not become the receiving one', async () => {
  await openLocations(['inventory.view', 'inventory.locations.manage']);
  await act(async () => void fireEvent.press(screen.getByLabelText('More for Room')));
  await act(async () => void fireEvent.press(screen.getByText('Set as receiving')));
  expect(await screen.findByText('Activate the location before making it the default.')).toBeOnTheScreen();
});

// Neither the row menu nor the add button may appear without the manage permission.
it('lets others only look', async () => {
  await openLocations(['inventory.view']);
  expect(screen.queryByLabelText('More for Room')).toBeNull();
  expect(screen.queryByTestId('location-add')).toBeNull();
});
