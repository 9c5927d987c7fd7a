/*
 * Renders ErrorState alone inside a PaperProvider and checks what changes in it: the busy retry
 * button, the hint about the connection, and the folded details.
 */
import { useNetInfo, type NetInfoState } from '@react-native-community/netinfo';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ComponentProps } from 'react';
import { PaperProvider } from 'react-native-paper';

import { lightTheme } from '@/theme/theme';

import { ErrorState } from './ErrorState';

const show = (props: ComponentProps<typeof ErrorState>) =>
  render(
    <PaperProvider theme={lightTheme}>
      <ErrorState {...props} />
    </PaperProvider>,
  );

test('trying again keeps the button busy until the attempt has ended, even badly', async () => {
  // The Promise constructor runs its callback at once and puts the real rejection into `fail`, so
  // the test decides when the attempt ends.
  let fail = () => {};
  const attempt = new Promise((_resolve, reject) => (fail = () => reject(new Error('No answer'))));
  const reload = jest.fn(() => attempt);
  show({ onRetry: reload });
  fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
  expect(screen.getByRole('button', { name: 'Try again, in progress' })).toBeDisabled();
  // `retry` swallows the rejection and then clears its busy state; the awaited act lets both
  // happen before the button is looked at again.
  await act(async () => fail());
  expect(screen.getByRole('button', { name: 'Try again' })).toBeEnabled();
  expect(reload).toHaveBeenCalledTimes(1);
});

// A device state of null is not yet known, so it isn't blamed. In the last row the `offline` prop
// is false and overrules the device, because ErrorState falls back to the device only when the
// prop is undefined.
test.each([
  { device: false, offline: undefined, blamesNetwork: true },
  { device: null, offline: undefined, blamesNetwork: false },
  { device: false, offline: false, blamesNetwork: false },
])('the network is blamed only when it is missing: %j', ({ device, offline, blamesNetwork }) => {
  jest.mocked(useNetInfo).mockReturnValueOnce({ isConnected: device } as NetInfoState);
  show({ offline });
  expect(screen.queryByText("Check the shop's Wi-Fi or mobile data.") !== null).toBe(blamesNetwork);
});

test('what only support needs to know unfolds on request', () => {
  show({ details: 'GET /api/v1/suppliers: 504' });
  expect(screen.queryByText(/504/)).toBeNull();
  fireEvent.press(screen.getByRole('button', { name: 'Details', expanded: false }));
  expect(screen.getByText(/504/)).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: 'Hide details', expanded: true })).toBeOnTheScreen();
});
