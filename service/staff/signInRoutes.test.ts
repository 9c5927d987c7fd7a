/*
 * Tests signing in and out, renewing tokens, locking accounts and changing passwords through
 * requests to a test pharmacy. Every test opens its own pharmacy, so locks and ended sessions
 * don't carry over to the next. Time passes when a test moves the pharmacy's clock, which lets it
 * stand right at the edge of a time limit.
 */
import { DEMO_PASSWORD } from '../demo/people';
import { openTestPharmacy } from '../testPharmacy';

const MINUTE_MS = 60_000;

type Pharmacy = Awaited<ReturnType<typeof openTestPharmacy>>;

let pharmacy: Pharmacy;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

/**
 * More than a look: a request with the latest access token also marks the session's tokens as used
 * (hasLatest), which decides whether the refresh token before them still works.
 */
const me = (accessToken: string) =>
  pharmacy.ask('GET', '/auth/me', { headers: { authorization: `Bearer ${accessToken}` } });
const refresh = (refreshToken: string) => pharmacy.ask('POST', '/auth/refresh', { body: { refreshToken } });

it('tells each person where they work and what they may do there', async () => {
  const cashier = await pharmacy.ask('GET', '/auth/me', { as: 'cashier' });
  expect(cashier.body).toMatchObject({ displayName: 'Pooja Salunkhe', orgWidePermissions: [] });
  expect(cashier.body.branches.map(({ code }: { code: string }) => code)).toEqual(['KTD', 'BNR']);
  expect(cashier.body.branches[0].permissions).toContain('sales.create');
  expect(cashier.body.branches[0].permissions).not.toContain('inventory.view');

  const owner = await pharmacy.ask('GET', '/auth/me', { as: 'owner' });
  expect(owner.body.branches).toHaveLength(4);
  expect(owner.body.orgWidePermissions).toContain('settings.manage');
  expect(owner.body.orgWidePermissions).not.toContain('platform.retention.run');

  // The operator is the reverse of the owner: platform permissions, but no branch to work in.
  const operator = await pharmacy.ask('GET', '/auth/me', { as: 'operator' });
  expect(operator.body).toMatchObject({ branches: [] });
  expect(operator.body.orgWidePermissions).toContain('platform.organizations.manage');
});

it('keeps a device signed in while it renews its tokens', async () => {
  const first = await pharmacy.signIn('cashier');
  // Long enough for the access token to run out, while the session itself goes on.
  pharmacy.clock.now += 16 * MINUTE_MS;
  expect((await me(first.accessToken)).status).toBe(401);

  const { body: second } = await refresh(first.refreshToken);
  expect((await me(second.accessToken)).status).toBe(200);

  // A request that the network held up arrives after the device has asked again.
  pharmacy.clock.now += 32_000;
  // The first token is one turn behind and the second pair was already used, so only the 45
  // seconds of LATE_WITHIN_MS still let it in: 32 are over. It gets tokens of the current turn, so
  // the second refresh token stays the latest.
  expect((await refresh(first.refreshToken)).status).toBe(200);
  expect((await refresh(second.refreshToken)).status).toBe(200);
});

it('keeps a device signed in that got no answer to its refresh, however long the network stays away', async () => {
  const first = await pharmacy.signIn('cashier');
  pharmacy.clock.now += 16 * MINUTE_MS;
  // The answer is dropped, as if the network had lost it. Nobody uses the new access token, so
  // hasLatest stays false and the old refresh token still works a day later, far beyond the 45
  // seconds.
  await refresh(first.refreshToken);
  pharmacy.clock.now += 24 * 60 * MINUTE_MS;
  const { body: again } = await refresh(first.refreshToken);
  expect((await me(again.accessToken)).status).toBe(200);
  expect((await refresh(again.refreshToken)).status).toBe(200);
});

it('ends the session for everyone when an old refresh token comes back later', async () => {
  const first = await pharmacy.signIn('cashier');
  const { body: second } = await refresh(first.refreshToken);
  // Using the new pair is what retires the first refresh token. Without this line hasLatest would
  // stay false, and the first token would be answered as a repeat.
  await me(second.accessToken);
  // 60 seconds are more than the 45 in which a late request is still forgiven.
  pharmacy.clock.now += MINUTE_MS;

  const reused = { status: 401, body: { code: 'auth.refresh_token_reused' } };
  expect(await refresh(first.refreshToken)).toMatchObject(reused);
  // This one was the latest token, but the reuse above has ended the whole session, so its
  // rightful holder must sign in again too.
  expect(await refresh(second.refreshToken)).toMatchObject(reused);
  expect((await me(second.accessToken)).status).toBe(401);
});

it('takes no access token for a refresh token, and none that somebody changed', async () => {
  const { accessToken, refreshToken } = await pharmacy.signIn('cashier');
  const invalid = { status: 401, body: { code: 'auth.invalid_refresh_token' } };
  // The signature covers the kind of token as well as its content, so neither kind passes for the
  // other.
  expect(await refresh(accessToken)).toMatchObject(invalid);
  // A token reads id.turn.signature, and a new session is at turn 0. Writing 1 in its place no
  // longer fits the signature.
  expect(await refresh(refreshToken.replace('.0.', '.1.'))).toMatchObject(invalid);
  expect((await me(refreshToken)).status).toBe(401);
});

it('forgets the device at sign-out', async () => {
  const { accessToken, refreshToken } = await pharmacy.signIn('cashier');
  expect((await pharmacy.ask('POST', '/auth/logout', { body: { refreshToken } })).status).toBe(204);
  expect((await me(accessToken)).status).toBe(401);
  // The token's signature is still right; it fails because its session is gone.
  expect((await refresh(refreshToken)).status).toBe(401);
});

it('signs the other devices out at once when the password is changed', async () => {
  const hangUp = jest.spyOn(pharmacy.service.hub, 'hangUp');
  const other = await pharmacy.signIn('cashier');
  const change = {
    as: 'cashier',
    body: { currentPassword: DEMO_PASSWORD, newPassword: 'two green parrots', deviceName: 'Counter phone' },
    headers: { 'idempotency-key': 'password-1' },
  };
  const { body: lost } = await pharmacy.ask('POST', '/auth/change-password', change);
  // The same idempotency key brings back the first answer with the same tokens, so a device that
  // lost that answer isn't shut out.
  const { body: own } = await pharmacy.ask('POST', '/auth/change-password', change);
  expect(own).toEqual(lost);
  expect([(await me(own.accessToken)).status, (await me(other.accessToken)).status]).toEqual([200, 401]);
  // Their live connections end too: a device that nobody touches would go on showing what it last had.
  expect(hangUp).toHaveBeenCalledWith([other.accessToken.split('.')[0]]);
});

it('locks an account after five wrong passwords, for a quarter of an hour', async () => {
  const tryPassword = async (password: string) => {
    const body = { username: 'cashier', password, deviceName: 'Counter phone' };
    return (await pharmacy.ask('POST', '/auth/login', { body })).body.code;
  };
  // All eight are sent at once. Each attempt is counted before its password is compared, so the
  // fifth sets the lock and the other three meet it: five wrong passwords, three locked accounts.
  const guesses = await Promise.all(Array.from({ length: 8 }, () => tryPassword('guess')));
  expect(guesses.filter((code) => code === 'auth.invalid_credentials')).toHaveLength(5);
  expect(await tryPassword(DEMO_PASSWORD)).toBe('auth.account_locked');

  pharmacy.clock.now += 15 * MINUTE_MS;
  // A successful sign-in answers with tokens and has no code.
  expect(await tryPassword(DEMO_PASSWORD)).toBeUndefined();
});

describe('with a temporary password', () => {
  const change = (newPassword: string, currentPassword = DEMO_PASSWORD) =>
    pharmacy.ask('POST', '/auth/change-password', {
      as: 'newcomer',
      body: { currentPassword, newPassword, deviceName: 'Counter phone' },
    });

  it('lets nobody work before they chose their own', async () => {
    const early = await pharmacy.ask('GET', '/notifications', { as: 'newcomer' });
    expect(early).toMatchObject({ status: 403, body: { code: 'auth.password_change_required' } });

    const { body: tokens } = await change('two green parrots');
    expect((await me(tokens.accessToken)).body.mustChangePassword).toBe(false);
    // The temporary password has stopped working; signIn hands back the refusal's body here
    // instead of tokens.
    expect(await pharmacy.signIn('newcomer')).toMatchObject({ code: 'auth.invalid_credentials' });
  });

  // Each password breaks one rule only: "my-newcomer-word" is long enough, for example, but
  // contains the username. The exact match below would show a second message.
  it.each([
    ['short', 'Password must be at least 10 characters.'],
    ['my-newcomer-word', 'Password must not contain the username.'],
    ['ababababababab', 'Password is too repetitive.'],
    [DEMO_PASSWORD, 'New password must be different from the current one.'],
  ])('refuses "%s" under its field', async (password, message) => {
    expect((await change(password)).body.errors).toEqual({ newPassword: [message] });
  });

  it('asks for the right current password, which nobody can find by guessing', async () => {
    for (let guess = 0; guess < 5; guess += 1) {
      expect(await change('two green parrots', `wrong ${guess}`)).toMatchObject({
        status: 422,
        body: { code: 'auth.current_password_incorrect' },
      });
    }
    // Wrong guesses here count towards the same lock as at sign-in, so now even the right password
    // is refused.
    expect((await change('two green parrots')).body.code).toBe('auth.account_locked');
    // The lock holds while lockedUntil is later than now, so it is still on one millisecond before
    // the end and off at the end itself. The refused attempts in between don't prolong it, as they
    // are turned away before they are counted.
    pharmacy.clock.now += 15 * MINUTE_MS - 1;
    expect(await pharmacy.signIn('newcomer')).toMatchObject({ code: 'auth.account_locked' });
    pharmacy.clock.now += 1;
    expect(await pharmacy.signIn('newcomer')).toHaveProperty('accessToken');
  });
});
