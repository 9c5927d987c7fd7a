/*
 * Drives the sign-up screen through its visible labels against a fake server, from the account to
 * the created pharmacy. openSignup renders the screen with answers that succeed, and a test
 * overrides just those it wants to fail. reachPharmacyStep then walks through the first two steps.
 * The later tests cover what is hard to see by hand: when a new code is mailed, and what a
 * repeated press does after a failure.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';

import { fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { SignupScreen } from './SignupScreen';

/**
 * The keys are the labels on the screen. The spaces around the address are deliberate, as it must
 * be trimmed before it is sent or compared.
 */
const ACCOUNT = {
  'Your name': 'Meher Contractor',
  'Email address': ' meher@example.in ',
  Username: 'meher',
  Password: 'three quiet words',
  'Repeat password': 'three quiet words',
};
/**
 * The state is left out because its label depends on whether the list of states loaded; the tests
 * add it themselves.
 */
const PHARMACY = {
  'Legal name': 'Contractor Medicals',
  PAN: ' abcde1234f',
  'Branch code': 'main',
  'Branch name': 'Main',
};

const TOKENS = { accessToken: 'access', refreshToken: 'refresh' };

/**
 * The step with these fields must already be on the screen, since getByLabelText throws when a
 * label is missing.
 */
function fill(fields: Record<string, string>) {
  for (const [label, text] of Object.entries(fields))
    fireEvent.changeText(screen.getByLabelText(label), text);
}

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

async function openSignup(answers: Answers = {}) {
  const server = fakeServer({
    'POST /api/v1/signup/start': () => ({ signupKey: 'key' }),
    'POST /api/v1/signup/verify': () => ({ signupToken: 'token' }),
    'POST /api/v1/signup/complete': () => TOKENS,
    ...answers,
  });
  await renderInApp(SignupScreen, { server, signedIn: false });
  return server;
}

async function reachPharmacyStep() {
  fill(ACCOUNT);
  press('Email me a code');
  // typeCode drops everything but digits, so '12-34 56' becomes '123456', the six digits that
  // enable the button.
  fireEvent.changeText(await screen.findByLabelText('6-digit code'), '12-34 56');
  press('Check code');
  await screen.findByText('Your pharmacy');
}

it('sends nothing until every field is filled and the passwords match', async () => {
  const server = await openSignup();
  press('Email me a code');
  // Name, address and user name. An empty password is reported as too short instead, and the
  // repeated one is compared only when the password is long enough.
  expect(await screen.findAllByText('Required')).toHaveLength(3);
  fill({ ...ACCOUNT, 'Repeat password': 'three loud words' });
  press('Email me a code');
  expect(await screen.findByText("The passwords don't match.")).toBeOnTheScreen();
  expect(server.sent('POST /api/v1/signup')).toEqual([]);
});

it("says in the owner's language what the server has against a field", async () => {
  const errors = { email: ['Enter a valid email address.'] };
  const server = fakeServer({
    'POST /api/v1/signup/start': () => {
      throw refusal(422, { code: 'validation_failed', errors });
    },
  });
  await renderInApp(SignupScreen, { server, signedIn: false, language: 'hi' });
  // One text serves all five fields: the app itself checks only for blanks, length and equal
  // passwords, so the malformed address gets as far as the server.
  for (const field of ['fullName', 'email', 'username', 'password', 'confirm'])
    fireEvent.changeText(screen.getByTestId(`signup-${field}`), 'three quiet words');
  fireEvent.press(screen.getByTestId('signup-send-code'));
  expect(await screen.findByText('सही ईमेल पता डालें।')).toBeOnTheScreen();
});

it('mails a new code only for changed details', async () => {
  const server = await openSignup();
  fill(ACCOUNT);
  press('Email me a code');
  await screen.findByLabelText('6-digit code');
  press('Change email or details');
  fill({ 'Email address': 'Meher@Example.in' });
  press('Email me a code');
  await screen.findByLabelText('6-digit code');
  expect(server.sent('POST /api/v1/signup/start')).toHaveLength(1);
  press('Change email or details');
  // The name is part of the fingerprint, so this change makes the sent code stale and the next
  // press mails another.
  fill({ 'Your name': 'Meher C' });
  press('Email me a code');
  await waitFor(() => expect(server.sent('POST /api/v1/signup/start')).toHaveLength(2));
});

it('creates the pharmacy once, also when loading its owner fails at first', async () => {
  let isDown = true;
  const server = await openSignup({
    'GET /api/v1/auth/me': () => {
      if (isDown) throw refusal(500, { detail: 'Back in a minute.' });
      return {};
    },
  });
  await reachPharmacyStep();
  // The list of states didn't load, so its code is typed.
  fill({ ...PHARMACY, 'State code (e.g. 27)': '27' });
  press('Create my pharmacy');
  expect(await screen.findByText('Back in a minute.')).toBeOnTheScreen();
  isDown = false;
  press('Create my pharmacy');
  // The second press finds the tokens kept from the first and only opens the session again, hence
  // two loads of the owner but a single creation.
  await waitFor(() => expect(server.sent('GET /api/v1/auth/me')).toHaveLength(2));
  const [created, ...again] = server.sent('POST /api/v1/signup/complete');
  expect(again).toEqual([]);
  // Typed as ' abcde1234f' and 'main', the PAN and the branch code arrive trimmed and in capitals;
  // the trade name left blank arrives as null.
  expect(created?.body).toMatchObject({
    signupToken: 'token',
    legalName: 'Contractor Medicals',
    tradeName: null,
    pan: 'ABCDE1234F',
    branchCode: 'MAIN',
    stateCode: '27',
  });
});

it('signs in to a pharmacy that was created without an answer', async () => {
  let isLost = true;
  const server = await openSignup({
    'POST /api/v1/signup/complete': () => {
      if (isLost) throw new TypeError('Network request failed');
      // A token refused after a lost answer suggests that the lost try did create the pharmacy.
      throw refusal(400, { code: 'signup.token_invalid', detail: 'Already finished.' });
    },
    'POST /api/v1/auth/login': () => ({ accessToken: 'a', refreshToken: 'r' }),
  });
  await reachPharmacyStep();
  fill({ ...PHARMACY, 'State code (e.g. 27)': '27' });
  press('Create my pharmacy');
  await screen.findByText(/^Can't reach the server/, undefined, { timeout: 15_000 });
  isLost = false;
  // Other details don't help a token that is used up: the retry is refused, and the sign-up then
  // logs in with the account typed earlier.
  fill({ 'Branch name': 'Main road' });
  press('Create my pharmacy');
  await waitFor(() => expect(server.sent('GET /api/v1/auth/me')).toHaveLength(1));
  expect(server.sent('POST /api/v1/auth/login')[0]?.body).toMatchObject({ username: ACCOUNT.Username });
});

it('starts again at the account when the proof of the address has run out', async () => {
  const server = await openSignup({
    'POST /api/v1/signup/complete': () => {
      throw refusal(400, { code: 'signup.token_invalid', detail: 'Start again.' });
    },
    'POST /api/v1/auth/login': () => {
      // The failed login shows that no pharmacy came of this sign-up, so the refusal of the token
      // stands.
      throw refusal(401, { code: 'auth.invalid_credentials' });
    },
  });
  await reachPharmacyStep();
  fill({ ...PHARMACY, 'State code (e.g. 27)': '27' });
  press('Create my pharmacy');
  expect(await screen.findByText('Your account')).toBeOnTheScreen();
  expect(screen.getByText('Start again.')).toBeOnTheScreen();
  press('Email me a code');
  // The progress was emptied, so even unchanged details have a new code mailed.
  await waitFor(() => expect(server.sent('POST /api/v1/signup/start')).toHaveLength(2));
});
