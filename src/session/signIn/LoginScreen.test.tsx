/*
 * Exercises the sign-in screen through its visible labels against a fake server. The tests look at
 * the requests the server got as well as the screen, so they cover what is sent, what is held back
 * and what remains after a refusal.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';

import { fakeServer, refusal } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { LoginScreen } from './LoginScreen';

/**
 * Matches the English labels, so it has to run before a test switches the language.
 */
function signIn(username: string, password: string) {
  fireEvent.changeText(screen.getByLabelText('Username'), username);
  fireEvent.changeText(screen.getByLabelText('Password'), password);
  fireEvent.press(screen.getByRole('button', { name: 'Sign in' }));
}

it('sends the username trimmed and the password as typed', async () => {
  const { server } = await renderInApp(LoginScreen, { signedIn: false });
  // Blanks alone count as no username, so the message appears and no request goes out.
  signIn('  ', 'secret');
  expect(await screen.findByText('Enter your username and password.')).toBeOnTheScreen();
  expect(server.sent('POST /api/v1/auth/login')).toEqual([]);
  signIn(' asha ', ' secret ');
  await waitFor(() => expect(server.sent('POST /api/v1/auth/login')).toHaveLength(1));
  expect(server.sent('POST /api/v1/auth/login')[0]?.body).toMatchObject({
    username: 'asha',
    password: ' secret ',
  });
});

it('keeps the username, empties the password and says why when the server refuses', async () => {
  const problem = { code: 'auth.invalid_credentials', detail: 'Username or password is incorrect.' };
  const server = fakeServer({
    'POST /api/v1/auth/login': () => {
      // The thrown refusal makes the request fail, so the screen takes its failure path.
      throw refusal(401, problem);
    },
  });
  await renderInApp(LoginScreen, { server, signedIn: false });
  signIn('asha', 'wrong');
  expect(await screen.findByText(problem.detail)).toBeOnTheScreen();
  expect(screen.getByLabelText('Username').props.value).toBe('asha');
  expect(screen.getByLabelText('Password').props.value).toBe('');
  // Switching the language after the refusal shows that the message on screen is translated anew
  // and not kept as finished text.
  fireEvent.press(screen.getByText('हिन्दी'));
  expect(screen.getByText('यूज़रनेम या पासवर्ड गलत है।')).toBeOnTheScreen();
});

// The string 'true' is in the table to pin down that only the boolean opens sign-up.
it.each([
  [true, true],
  ['true', false],
  [undefined, false],
])('offers sign-up when the server says %j: %s', async (signupEnabled, isOffered) => {
  const server = fakeServer({ 'GET /api/v1/meta': () => ({ signupEnabled }) });
  await renderInApp(LoginScreen, { server, signedIn: false });
  await waitFor(() => expect(server.sent('GET /api/v1/meta')).toHaveLength(1));
  // Lets the answer's promise callbacks run. Without it, the rows that expect no button could pass
  // before the answer was handled.
  await act(async () => {});
  expect(screen.queryAllByRole('button', { name: 'Create account' })).toHaveLength(isOffered ? 1 : 0);
});
