/*
 * Plays an outage from start to recovery against a fake server and expects the figures to appear
 * with no press from the user.
 */
import { act, screen } from '@testing-library/react-native';

import { Text } from '@/components/display/Text';
import { DataScreen } from '@/components/states/DataScreen';
import { useScreenData } from '@/data/useScreenData';
import { useAuth } from '@/session/useAuth';
import { fakeServer } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

function Takings() {
  const { api } = useAuth();
  const takings = useScreenData(() => api.get<string>('/api/v1/takings'));
  return <DataScreen query={takings}>{(rupees) => <Text>{rupees}</Text>}</DataScreen>;
}

// Runs after a failed test too, so fake timers do not leak into the next one.
afterEach(() => jest.useRealTimers());

it('shows by itself what an outage has kept away', async () => {
  jest.useFakeTimers();
  // Both handlers read this at each request, so one assignment ends the outage for the whole
  // server.
  let isDown = true;
  const server = fakeServer({
    'GET /api/v1/meta': () => {
      if (isDown) throw new TypeError('no network');
      return {};
    },
    'GET /api/v1/takings': () => {
      if (isDown) throw new TypeError('no network');
      return '₹4,200';
    },
  });
  await renderInApp(Takings, { server });
  await screen.findByText(/Can't reach the server/);
  isDown = false;
  // Moves the clock 11 seconds on so that a waiting attempt falls due; the async form also lets
  // promises settle between timers.
  await act(() => jest.advanceTimersByTimeAsync(11_000));
  expect(await screen.findByText('₹4,200')).toBeOnTheScreen();
});
