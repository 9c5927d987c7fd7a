/*
 * Renders the indicator as a pill with the network hook mocked and the session and live state
 * given through their contexts. Each row checks the short words on the screen, the longer name
 * that is spoken, and that a press reaches the handler once.
 */
import { useNetInfo, type NetInfoState } from '@react-native-community/netinfo';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { PaperProvider } from 'react-native-paper';

import { NotificationsContext } from '@/live/useNotifications';
import { AuthContext, type AuthValue } from '@/session/useAuth';
import { lightTheme } from '@/theme/theme';

import { SyncStatusIndicator } from './SyncStatusIndicator';

// The rows also fix which signal wins: a lost network over an unreachable server, and an
// unreachable server over live updates. An unknown network, null, does not count as offline.
test.each([
  { isConnected: false, serverUnreachable: true, isLive: false, short: 'Offline', spoken: 'Offline' },
  {
    isConnected: true,
    serverUnreachable: true,
    isLive: true,
    short: "Can't reach server",
    spoken: "Can't reach the Tarvelo server",
  },
  { isConnected: null, serverUnreachable: false, isLive: true, short: 'Live', spoken: 'Live updates on' },
  {
    isConnected: true,
    serverUnreachable: false,
    isLive: false,
    short: 'Reconnecting…',
    spoken: 'Reconnecting live updates',
  },
])('shows "$short" and says "$spoken"', ({ isConnected, serverUnreachable, isLive, short, spoken }) => {
  const showDetails = jest.fn();
  jest.mocked(useNetInfo).mockReturnValue({ isConnected } as NetInfoState);
  render(
    <PaperProvider theme={lightTheme}>
      <AuthContext value={{ serverUnreachable } as AuthValue}>
        <NotificationsContext value={{ connected: isLive, subscribe: () => () => {} }}>
          <SyncStatusIndicator onPress={showDetails} />
        </NotificationsContext>
      </AuthContext>
    </PaperProvider>,
  );
  expect(screen.getByText(short)).toBeOnTheScreen();
  // Searching by role and name proves that the spoken words, not the short ones, name the button.
  fireEvent.press(screen.getByRole('button', { name: spoken }));
  expect(showDetails).toHaveBeenCalledTimes(1);
});
