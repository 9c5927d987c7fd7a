/*
 * Renders the whole app on fakes and follows what somebody sees from start to sections: the brand,
 * the tabs, a forced password change, a server out of reach. Each test hands its answers to one
 * helper that builds the services and renders. An answer given as a function reads variables of
 * the test, so changing such a variable changes what the server says next, without a second
 * render.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';

import { memoryLanguagePreferences } from '@/i18n/languageStore';
import type { MeRecord } from '@/session/access';
import { fakeHub } from '@/testing/fakeHub';
import { CASHIER, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { memoryTokenStore } from '@/testing/memoryTokenStore';

import { App } from './App';

/**
 * The token store starts with a refresh token in it, so the app begins by restoring a session and
 * not at the sign-in page.
 */
function startApp(answers: Answers = {}, user: MeRecord = CASHIER) {
  const server = fakeServer(answers, user);
  const sessionProps = {
    tokenStore: memoryTokenStore('refresh'),
    fetchImpl: server.fetchImpl,
    retryDelaysMs: [],
    hubFactory: fakeHub().hubFactory,
    languagePreferences: memoryLanguagePreferences(),
  };
  render(<App sessionProps={sessionProps} />);
  return server;
}

/**
 * Gives the names in the order of the screen, so the tests check the order of the sections as well
 * as their presence.
 */
function tabs(): string[] {
  return screen.getAllByRole('tab').map((tab) => tab.props.accessibilityLabel ?? tab.props['aria-label']);
}

it('covers the window with the brand until the session is restored, then shows the sections', async () => {
  startApp();
  // Looked for without waiting: the brand has to be there in the very first render.
  expect(screen.getByLabelText('Signing you in…')).toBeOnTheScreen();
  await screen.findByRole('tab', { name: 'Home' });
  expect(tabs()).toEqual(['Home', 'Billing', 'Products', 'Stock', 'More']);
});

it('offers only the sections that the user may open, and more as soon as the manager has seen to it', async () => {
  let user = { ...CASHIER, branches: [] as MeRecord['branches'] };
  startApp({ 'GET /api/v1/auth/me': () => user });
  await screen.findByRole('tab', { name: 'Home' });
  expect(tabs()).toEqual(['Home', 'More']);
  user = CASHIER;
  fireEvent.press(await screen.findByRole('button', { name: 'Try again' }));
  expect(await screen.findByRole('tab', { name: 'Billing' })).toBeOnTheScreen();
});

it('says why a section is gone to which somebody has just lost the right', async () => {
  const [branch] = CASHIER.branches;
  let permissions = branch!.permissions;
  startApp({
    'GET /api/v1/auth/me': () => ({ ...CASHIER, branches: [{ ...branch, permissions }] }),
    'GET /api/v1/catalog/products': () => {
      // The right goes in the same call that is refused. The next answer about the user then holds
      // just 'inventory.view', which is why Stock stays while Billing and Products go.
      permissions = ['inventory.view'];
      throw refusal(403, { code: 'auth.permission_denied' });
    },
  });
  fireEvent.press(await screen.findByRole('tab', { name: 'Billing' }));
  expect(await screen.findByText("You don't have permission to do this.")).toBeOnTheScreen();
  expect(tabs()).toEqual(['Home', 'Stock', 'More']);
});

it('asks for a new password before anything else', async () => {
  startApp({}, { ...CASHIER, mustChangePassword: true });
  expect(await screen.findByText('Welcome, Asha Nair')).toBeOnTheScreen();
  // A query gives null where a `get` would throw, so this can check that there are no tabs.
  expect(screen.queryByRole('tab')).toBeNull();
});

it('waits for a server that is out of reach and goes on when it answers', async () => {
  let isDown = true;
  startApp({
    'POST /api/v1/auth/refresh': () => {
      // Read at each call: while the flag is up the server refuses, and the press after it is down
      // gets fresh tokens.
      if (isDown) throw refusal(503, { code: 'server_error', detail: 'Back in a minute.' });
      return { accessToken: 'access', refreshToken: 'refresh' };
    },
  });
  expect(await screen.findByText("Can't reach Tarvelo")).toBeOnTheScreen();
  expect(screen.getByText('Back in a minute.')).toBeOnTheScreen();
  isDown = false;
  fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
  expect(await screen.findByRole('tab', { name: 'Home' })).toBeOnTheScreen();
});
