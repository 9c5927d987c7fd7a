/*
 * Checks the reminders from both sides: what they ask of the device's notifier as users come and
 * go, and which screens the links lead to. The native module and the system's link events are
 * replaced by fakes, and the first test keeps the registered listener so that it can send links
 * itself. The notifier's mocks serve both tests and keep their calls until they are cleared.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Linking, NativeModules, Text } from 'react-native';

import { useAuth } from '@/session/useAuth';
import { CASHIER, fakeServer } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { FollowUpReminders } from './FollowUpReminders';

const notifier = { schedule: jest.fn(), cancel: jest.fn() };

function Shop() {
  const { signOut } = useAuth();
  return (
    <>
      <FollowUpReminders />
      <Text onPress={() => void signOut()}>Sign out</Text>
    </>
  );
}

beforeEach(() => {
  NativeModules.ZorvNotify = notifier;
});

test('the device checks while somebody who sees customers is signed in, and its notifications lead there', async () => {
  let open = (_link: { url: string }) => {};
  jest.spyOn(Linking, 'getInitialURL').mockResolvedValue(null);
  jest.spyOn(Linking, 'addEventListener').mockImplementation((_type, listener) => {
    open = listener;
    // Once the listener is removed, a link sent by the test goes nowhere, as it would on a device.
    return { remove: () => (open = () => {}) } as never;
  });
  await renderInApp(<Shop />, { routes: ['Sections', 'Refills'] });
  await waitFor(() => expect(notifier.schedule).toHaveBeenCalledTimes(1));

  act(() => open({ url: 'tarvelo://home' }));
  expect(screen.getByText('Sections')).toBeVisible();
  act(() => open({ url: 'tarvelo://refills/7' }));
  // A link with something after the known path opens nothing, and the screen in front stays.
  expect(screen.getByText('Sections')).toBeVisible();
  act(() => open({ url: 'tarvelo://refills' }));
  expect(screen.getByText('Refills')).toBeVisible();
  act(() => open({ url: 'tarvelo://home' }));
  // Hidden elements are searched too, so this proves that the screen has left the stack and isn't
  // merely covered.
  expect(screen.queryByText('Refills', { includeHiddenElements: true })).toBeNull();

  expect(notifier.cancel).not.toHaveBeenCalled();
  await act(async () => fireEvent.press(screen.getByText('Sign out', { includeHiddenElements: true })));
  expect(notifier.cancel).toHaveBeenCalledTimes(1);
  expect(notifier.schedule).toHaveBeenCalledTimes(1);
});

test('a user who may not see customers leaves the schedule as it is', async () => {
  // Without this the calls of the first test would still be counted below.
  jest.clearAllMocks();
  const branches = CASHIER.branches.map((branch) => ({ ...branch, permissions: ['sales.view'] }));
  await renderInApp(<Shop />, { server: fakeServer({}, { ...CASHIER, branches }) });
  expect(notifier.schedule).not.toHaveBeenCalled();
  expect(notifier.cancel).not.toHaveBeenCalled();
});
