/*
 * Drives the password form by its visible labels and its save button, then checks what appears on
 * screen and what reaches the fake server. The cases go from faults found locally, through the
 * live checklist, to refusals by the server and finally success. Where the server matters, a fake
 * route answers or throws, and the form's reaction is awaited, because saving is asynchronous.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';

import { fakeServer, refusal } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { ChangePasswordScreen } from './ChangePasswordScreen';

/**
 * Fills the fields from top to bottom and presses save, but doesn't wait for the outcome; callers
 * await it with findByText or waitFor.
 */
function change(current: string, next: string, repeat: string) {
  fireEvent.changeText(screen.getByLabelText('Current password'), current);
  fireEvent.changeText(screen.getByLabelText('New password'), next);
  fireEvent.changeText(screen.getByLabelText('Repeat new password'), repeat);
  fireEvent.press(screen.getByRole('button', { name: 'Save password' }));
}

it('says all that is wrong before it asks the server', async () => {
  const { server } = await renderInApp(<ChangePasswordScreen />);
  // All three fields are wrong at once: the first is empty, "too short" has 9 characters where 10
  // are needed, and the repetition differs.
  change('', 'too short', 'something else');
  expect(await screen.findByText('Enter your current password.')).toBeOnTheScreen();
  expect(screen.getByText(/^Use at least 10 characters/)).toBeOnTheScreen();
  expect(screen.getByText("The passwords don't match.")).toBeOnTheScreen();
  expect(server.sent('POST /api/v1/auth/change-password')).toEqual([]);
});

it('ticks off what the new password fulfils', async () => {
  await renderInApp(<ChangePasswordScreen />);
  // Exactly 10 characters, space included, so this sits on the boundary. The repetition is still
  // empty and must not count as a match.
  fireEvent.changeText(screen.getByLabelText('New password'), 'ten letter');
  expect(screen.getByLabelText('At least 10 characters: done')).toBeOnTheScreen();
  expect(screen.getByLabelText('Passwords match: not yet')).toBeOnTheScreen();
});

// The number is how many errors must stand at the top of the form: 0 when the text belongs under a
// field, 1 when no field is to blame.
it.each<[string, { code: string; detail?: string; errors?: Record<string, string[]> }, number]>([
  [
    'the current password',
    { code: 'auth.current_password_incorrect', detail: 'That is not your password.' },
    0,
  ],
  ['the new one', { code: 'validation_failed', errors: { NewPassword: ['Password is too repetitive.'] } }, 0],
  ['something else', { code: 'rate_limited', detail: 'Too many requests.' }, 1],
])('puts a refusal of %s where it belongs', async (_what, problem, atTop) => {
  const server = fakeServer({
    'POST /api/v1/auth/change-password': () => {
      throw refusal(400, problem);
    },
  });
  await renderInApp(<ChangePasswordScreen />, { server });
  change('old password', 'new password', 'new password');
  // The row for the new password has no detail, so its field message is the text to look for.
  const text = problem.detail ?? 'Password is too repetitive.';
  expect(await screen.findByText(text)).toBeOnTheScreen();
  expect(screen.queryAllByTestId('change-password-error')).toHaveLength(atTop);
});

it('goes back with a word of confirmation', async () => {
  const server = fakeServer({
    'POST /api/v1/auth/change-password': () => ({ accessToken: 'new', refreshToken: 'new' }),
  });
  const goBack = jest.fn();
  await renderInApp(<ChangePasswordScreen onDone={goBack} />, { server });
  change('old password', 'new password', 'new password');
  await waitFor(() => expect(goBack).toHaveBeenCalled());
  expect(await screen.findByText('Password changed')).toBeOnTheScreen();
});
