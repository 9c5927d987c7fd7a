/*
 * Runs DataScreen against a fake server whose one route can be switched between answering and
 * refusing with a 500. Each test sets the switch, renders `Suppliers`, presses a button that loads
 * again, and checks what stands on the screen before and after. The first test starts broken, so
 * there are no data to show; the second breaks the server only after the rows have appeared, so
 * old data remain.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';

import { useScreenData } from '@/data/useScreenData';
import { useAuth } from '@/session/useAuth';
import { fakeServer, refusal } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { DataScreen } from './DataScreen';
import { AppButton } from '../buttons/AppButton';
import { Text } from '../display/Text';

interface Supplier {
  id: string;
  name: string;
}

const SUPPLIERS: Supplier[] = [{ id: '1', name: 'Mehta Distributors' }];

/** A server that loses its database when it is told to. */
function unsteadyServer() {
  // An object, not a bare boolean, because the handler reads it at each request: a change made
  // after rendering decides the next answer.
  const state = { isBroken: false };
  const server = fakeServer({
    'GET /api/v1/suppliers': () => {
      if (state.isBroken) throw refusal(500);
      return SUPPLIERS;
    },
  });
  return { server, state };
}

function useSuppliers() {
  const { api } = useAuth();
  return useScreenData(() => api.get<Supplier[]>('/api/v1/suppliers'));
}

function Suppliers() {
  const query = useSuppliers();
  return (
    <DataScreen
      query={query}
      errorAbove={<Text>Call a supplier</Text>}
      footer={<AppButton title="Check again" onPress={query.reload} />}
      list={(suppliers) => ({
        data: suppliers,
        keyExtractor: (supplier) => supplier.id,
        renderItem: ({ item }) => <Text>{item.name}</Text>,
        ListHeaderComponent: <Text>All suppliers</Text>,
      })}
    />
  );
}

test('a screen that could not load offers another try, and only that', async () => {
  const { server, state } = unsteadyServer();
  state.isBroken = true;
  await renderInApp(<Suppliers />, { server });
  const retry = await screen.findByRole('button', { name: 'Try again' });
  expect(screen.getByText("Couldn't load this")).toBeOnTheScreen();
  expect(screen.getByText('Call a supplier')).toBeOnTheScreen();
  // DataScreen passes the footer on only once there are data, which leaves the retry button as the
  // one way to load again.
  expect(screen.queryByText('Check again')).toBeNull();

  state.isBroken = false;
  fireEvent.press(retry);
  // Checked without waiting: the error has to go as soon as the button is pressed, not when the
  // answer comes.
  expect(screen.queryByText("Couldn't load this")).toBeNull();
  expect(await screen.findByText('Mehta Distributors')).toBeOnTheScreen();
  expect(screen.getByText('Check again')).toBeOnTheScreen();
});

test('data that could not be refreshed stay, and say how old they are', async () => {
  const { server, state } = unsteadyServer();
  await renderInApp(<Suppliers />, { server });
  await screen.findByText('Mehta Distributors');

  state.isBroken = true;
  fireEvent.press(screen.getByText('Check again'));
  // The anchors demand the whole sentence, ending in a time such as 9:05 AM and a full stop.
  await screen.findByText(/^Couldn't refresh. Showing what was loaded at \d+:\d\d [AP]M\.$/);
  // The list's own header survives because `withBanner` draws the banner above it instead of
  // replacing it.
  expect(screen.getByText('All suppliers')).toBeOnTheScreen();
  expect(screen.getByText('Mehta Distributors')).toBeOnTheScreen();

  state.isBroken = false;
  fireEvent.press(screen.getByRole('button', { name: 'Retry' }));
  // Needs waiting for, since the banner stays as long as the query holds its error.
  await waitFor(() => expect(screen.queryByText(/Couldn't refresh/)).not.toBeOnTheScreen());
});
