/*
 * Tests how a new owner signs up, in three steps that build on each other. Start mails a code and
 * returns a signupKey, verify takes both and returns a signupToken, and complete takes that with
 * the shop's details and returns an access token. Each test has a fresh pharmacy and moves its
 * clock by hand, and reads the code from the last mail sent.
 */
import { openTestPharmacy } from '../testPharmacy';

const MINUTE_MS = 60_000;

/**
 * Email and username have capitals, and the email ends in a space. The account is expected to come
 * out with the username "meera.s".
 */
const ACCOUNT = {
  email: 'Meera@Example.in ',
  username: 'Meera.S',
  fullName: 'Meera Sathe',
  password: 'three quiet rivers',
};
const SHOP = {
  deviceName: 'Meera phone',
  legalName: 'Sathe Medicals',
  tradeName: null,
  pan: 'ABCPS1234F',
  branchCode: 'MAIN',
  branchName: 'Main shop',
  stateCode: '27',
};

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

const start = (changes = {}) => pharmacy.ask('POST', '/signup/start', { body: { ...ACCOUNT, ...changes } });
const verify = (code: string, signupKey: string) =>
  pharmacy.ask('POST', '/signup/verify', { body: { email: ACCOUNT.email, code, signupKey } });
const complete = (signupToken: string, changes = {}) =>
  pharmacy.ask('POST', '/signup/complete', { body: { ...SHOP, signupToken, ...changes } });
/**
 * The first six digits in the latest mail, or an empty text if there is none.
 */
const mailedCode = () => /\d{6}/.exec(pharmacy.mails.at(-1) ?? '')?.[0] ?? '';
/**
 * Raises the first digit by one, and turns 9 into 0: 123456 becomes 223456. The result has six
 * digits but never equals the mailed code, as a fixed number might by chance.
 */
const wrongCode = () => mailedCode().replace(/^./, (digit) => String((Number(digit) + 1) % 10));

it('opens a pharmacy of her own for a new owner', async () => {
  const { signupKey } = (await start()).body;
  const { signupToken } = (await verify(mailedCode(), signupKey)).body;
  const { accessToken } = (await complete(signupToken)).body;

  const headers = { authorization: `Bearer ${accessToken}` };
  const me = (await pharmacy.ask('GET', '/auth/me', { headers })).body;
  expect(me).toMatchObject({ username: 'meera.s', displayName: 'Meera Sathe', mustChangePassword: false });
  expect(me.branches).toMatchObject([{ code: 'MAIN', name: 'Main shop' }]);
  expect(me.orgWidePermissions).toContain('settings.manage');
  expect((await pharmacy.ask('GET', '/customers/receivables', { headers })).body).toEqual([]);

  const { lastLoginAt } = (await pharmacy.ask('GET', `/users/${me.id}`, { headers })).body;
  // Completing the signup signs the owner in, which already counts as a login.
  expect(lastLoginAt).not.toBeNull();
  const { items } = (await pharmacy.ask('GET', '/hsn-codes?search=30049099', { headers })).body;
  expect(items).toMatchObject([{ effectiveRate: { ratePercent: 5 }, linkable: true }]);

  // A signup token is good for one pharmacy only, and the email now belongs to an account.
  expect((await complete(signupToken)).body.code).toBe('signup.token_invalid');
  expect((await start()).body.code).toBe('signup.email_registered');
});

it('goes on after lost answers: what is sent again under its key is done once', async () => {
  // Sends a step twice under one key, the second time after the first was answered. The key comes
  // from the path, as "-signup-start" from "/signup/start", so each step has its own.
  const twice = async (path: string, body: object) => {
    const sent = { body, headers: { 'idempotency-key': path.replace(/\W/g, '-') } };
    const [first, again] = [await pharmacy.ask('POST', path, sent), await pharmacy.ask('POST', path, sent)];
    expect([again.status, again.body]).toEqual([200, first.body]);
    return again.body;
  };
  const { signupKey } = await twice('/signup/start', ACCOUNT);
  // A single mail shows that the second request was answered without being carried out again.
  expect(pharmacy.mails).toHaveLength(1);
  const { signupToken } = await twice('/signup/verify', {
    email: ACCOUNT.email,
    code: mailedCode(),
    signupKey,
  });
  const { accessToken } = await twice('/signup/complete', { ...SHOP, signupToken });
  const headers = { authorization: `Bearer ${accessToken}` };
  expect((await pharmacy.ask('GET', '/auth/me', { headers })).status).toBe(200);
});

it('sends a new code only after a minute, and says how long to wait', async () => {
  const { signupKey } = (await start()).body;
  const firstCode = mailedCode();
  // 47.5 seconds have passed, so 12.5 are left. The answer rounds up to 13, as a device that
  // waited only 12 would be too early again.
  pharmacy.clock.now += MINUTE_MS - 12_500;
  expect((await start()).body).toMatchObject({ code: 'signup.code_too_soon', retryAfterSeconds: 13 });
  expect(pharmacy.mails).toHaveLength(1);

  // Now exactly a minute has passed, which is enough.
  pharmacy.clock.now += 12_500;
  expect((await start()).status).toBe(200);
  // The first code is just a minute old, but the new one has replaced it.
  expect((await verify(firstCode, signupKey)).body.code).toBe('signup.code_expired');
});

it('keeps nothing of who never came back', async () => {
  await start();
  pharmacy.clock.now += 61 * MINUTE_MS;
  // Somebody else's start comes before the look at the state, and by then the signup left behind
  // for 61 minutes must be gone. Signups are kept under their email.
  await start({ email: 'rohan@example.in', username: 'rohan' });
  expect(pharmacy.state.signups.all().map(({ id }) => id)).toEqual(['rohan@example.in']);
});

it('takes a code for ten minutes and five tries', async () => {
  const { signupKey } = (await start()).body;
  const wrong = (await verify(wrongCode(), signupKey)).body;
  expect(wrong.errors.code).toEqual(["That code isn't right. Check the email and try again."]);
  // Starts at 2 because the wrong code above was the first try, which makes five in all.
  for (let tries = 2; tries <= 5; tries += 1) await verify(wrongCode(), signupKey);
  expect((await verify(mailedCode(), signupKey)).body.code).toBe('signup.code_locked');

  // Past the ten minutes the code is reported as expired, no longer as locked, which tells the
  // owner to ask for a new one.
  pharmacy.clock.now += 11 * MINUTE_MS;
  expect((await verify(mailedCode(), signupKey)).body.code).toBe('signup.code_expired');
});

// "Cashier" is refused because the test pharmacy already has a "cashier", whatever the case. The
// last password is long enough but repeats the username.
it.each([
  [{ email: 'meera' }, 'signup.email_invalid', 'email'],
  [{ username: 'me' }, 'user.username_invalid', 'username'],
  [{ username: 'Cashier' }, 'duplicate', 'username'],
  [{ password: 'meera.s-meera.s' }, 'auth.password_policy', 'password'],
])('refuses the account %j', async (changes, code, field) => {
  const { body } = await start(changes);
  expect(body).toMatchObject({ code, errors: { [field]: [expect.any(String)] } });
});

it('lets the owner correct the pharmacy', async () => {
  const { signupKey } = (await start()).body;
  const { signupToken } = (await verify(mailedCode(), signupKey)).body;
  // Some of these are well formed and fail for another reason: the second PAN already belongs to a
  // pharmacy.
  const faults = [
    [{ pan: '1234' }, 'organization.pan_invalid', 'pan'],
    [{ pan: 'AAKCN4821F' }, 'organization.pan_taken', 'pan'],
    [{ legalName: 'A'.repeat(201) }, 'organization.legal_name_too_long', 'legalName'],
    [{ branchCode: 'MAIN SHOP' }, 'branch.code_invalid', 'branchCode'],
    [{ branchName: 'A'.repeat(101) }, 'branch.name_too_long', 'branchName'],
    [{ stateCode: '28' }, 'branch.state_code_invalid', 'stateCode'],
  ] as const;
  // Every attempt uses the same signup token. A refusal must not use it up, or the owner couldn't
  // correct a mistake; the last line proves that it still works.
  for (const [changes, code, field] of faults) {
    expect((await complete(signupToken, changes)).body).toMatchObject({
      code,
      errors: { [field]: [expect.any(String)] },
    });
  }
  expect((await complete(signupToken)).status).toBe(200);
});
