/*
 * Renders the banner with a chosen network state and server answer, then rerenders it with others
 * to follow the messages from trouble to recovery. Time passes by fake timers, so the two seconds
 * of the recovery message can be stepped through exactly.
 */
import { useNetInfo, type NetInfoState } from '@react-native-community/netinfo';
import { act, render, screen } from '@testing-library/react-native';
import { PaperProvider } from 'react-native-paper';

import { AuthContext, type AuthValue } from '@/session/useAuth';
import { lightTheme } from '@/theme/theme';

import { NetworkStatus } from './NetworkStatus';

jest.useFakeTimers();

const OFFLINE = "You're offline. Billing and saving need a connection.";
const UNREACHABLE = "Can't reach the Tarvelo server. Billing and saving need it.";
const BACK = 'Back online';

/**
 * Inside `act`, so that state set by a timer is rendered before the next check.
 */
const pass = (duration: number) => act(() => jest.advanceTimersByTime(duration));

interface Network {
  connected: boolean | null;
  serverAnswers: boolean;
}

/**
 * `jest.mocked` changes the type alone: `useNetInfo` must already be a mock when this runs.
 */
function status({ connected, serverAnswers }: Network) {
  jest.mocked(useNetInfo).mockReturnValue({ isConnected: connected } as NetInfoState);
  return (
    <PaperProvider theme={lightTheme}>
      <AuthContext value={{ serverUnreachable: !serverAnswers } as AuthValue}>
        <NetworkStatus page={{ current: null }} />
      </AuthContext>
    </PaperProvider>
  );
}

test('says what keeps the app from its server, and for a moment that it is over', () => {
  // A connection that is not known yet, null, does not count as trouble.
  const { rerender } = render(status({ connected: null, serverAnswers: true }));
  expect(screen.queryByText(/./)).toBeNull();

  rerender(status({ connected: true, serverAnswers: false }));
  expect(screen.getByText(UNREACHABLE)).toBeOnTheScreen();
  // With both troubles at once, the missing connection is the one named.
  rerender(status({ connected: false, serverAnswers: false }));
  expect(screen.getByText(OFFLINE)).toBeOnTheScreen();

  rerender(status({ connected: true, serverAnswers: true }));
  expect(screen.getByText(BACK)).toBeOnTheScreen();
  pass(2000);
  expect(screen.queryByText(BACK)).toBeNull();
});

test('a connection that breaks again at once is not called back', () => {
  const { rerender } = render(status({ connected: false, serverAnswers: true }));
  rerender(status({ connected: true, serverAnswers: true }));
  pass(1000);
  rerender(status({ connected: false, serverAnswers: true }));
  expect(screen.queryByText(BACK)).toBeNull();
  // 2500 ms after the recovery, past the end of its timer, the offline message must still stand.
  pass(1500);
  expect(screen.getByText(OFFLINE)).toBeOnTheScreen();
});
