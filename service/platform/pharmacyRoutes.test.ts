/*
 * Tests what the operator can do with pharmacies: see their usage, open one, block and unblock
 * one. Each test gets a newly opened pharmacy service in the shared variable, closed again
 * afterwards, so changes to its clock, state or hub don't reach the next test. Requests go through
 * ask, while the tests reach into the service itself to move the time or record hang-ups.
 */
import { openTestPharmacy } from '../testPharmacy';

type Pharmacy = Awaited<ReturnType<typeof openTestPharmacy>>;
let pharmacy: Pharmacy;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

/**
 * A body that is accepted as it stands; provision replaces single fields to provoke one refusal at
 * a time.
 */
const ASHA = {
  legalName: 'Asha Medicals',
  tradeName: null,
  pan: 'AAKCF1234B',
  branchCode: 'MAIN',
  branchName: 'Main',
  stateCode: '27',
  adminUsername: 'Meera ',
  adminDisplayName: 'Meera Joshi',
  adminPassword: 'monsoon-2026',
};

const provision = (changes: object = {}) =>
  pharmacy.ask('POST', '/platform/organizations', { as: 'operator', body: { ...ASHA, ...changes } });

const customers = async () => (await pharmacy.ask('GET', '/platform/customers', { as: 'operator' })).body;

it('counts what each pharmacy uses, in Indian months, and leaves out those who run the service', async () => {
  const { state, clock } = pharmacy;
  // In India this is 23:59 on 31 March, so the month counted is still 2026-03.
  clock.now = Date.parse('2026-03-31T18:29:00Z');
  // The test data has two pharmacies; the organization of those who run the service would turn up
  // in others.
  const [own, blocked, ...others] = await customers();
  expect(others).toEqual([]);
  expect(blocked).toMatchObject({ tradeName: 'Sanjeevani Medicals', blocked: true, billsTotal: 0 });
  const bills = state.invoices.all();
  const inMarch = bills.filter(({ invoiceDate }) => invoiceDate.startsWith('2026-03')).length;
  expect(own).toMatchObject({
    ownerName: 'Vasudha Nagarkar',
    blocked: false,
    branches: 4,
    billsThisMonth: inMarch,
    billsTotal: bills.length,
    aiCallsThisMonth: 6,
    aiCallsTotal: 10,
  });
  expect(own.createdAt).toMatch(/\+05:30$/);
  expect(own.dataBytes).toBeGreaterThan(100 * blocked.dataBytes);

  // One minute later it is midnight in India and the month becomes 2026-04. The monthly counts
  // drop to 0 although it is still March in UTC, and the total stays at 10.
  clock.now = Date.parse('2026-03-31T18:30:00Z');
  expect((await customers())[0]).toMatchObject({ billsThisMonth: 0, aiCallsThisMonth: 0, aiCallsTotal: 10 });
  expect((await pharmacy.ask('GET', '/platform/customers', { as: 'owner' })).status).toBe(403);
});

it('opens a pharmacy whose owner signs in with a temporary password, however the name was typed', async () => {
  expect((await provision({ pan: 'AAKCN4821F' })).body.errors).toHaveProperty('pan');
  expect((await provision({ adminUsername: 'owner' })).body.errors).toHaveProperty('adminUsername');
  const tooLong = 'M'.repeat(101);
  expect((await provision({ adminDisplayName: tooLong })).body.errors).toHaveProperty('adminDisplayName');
  expect((await provision({ adminPassword: 'short' })).body.errors).toHaveProperty('adminPassword');
  // Still two pharmacies: openPharmacy makes all its checks before it creates anything, so the
  // refused attempts left nothing behind.
  expect(await customers()).toHaveLength(2);
  expect((await provision()).status).toBe(204);

  // The name was given as "Meera " and is typed here as " MEERA"; both come down to "meera".
  const { accessToken } = await pharmacy.signIn(' MEERA', 'monsoon-2026');
  const headers = { authorization: `Bearer ${accessToken}` };
  const { body: me } = await pharmacy.ask('GET', '/auth/me', { headers });
  expect(me).toMatchObject({ username: 'meera', mustChangePassword: true, branches: [{ code: 'MAIN' }] });
});

it('ends every session of a blocked pharmacy and says why nobody can sign in', async () => {
  const { ask, service } = pharmacy;
  const hungUp: string[] = [];
  // Replaces the hub's own hangUp to record the ids of the sessions it is told to cut off.
  service.hub.hangUp = (sessionIds) => hungUp.push(...sessionIds);
  const signIn = (username: string, password = 'namaste-counter') =>
    ask('POST', '/auth/login', { body: { username, password, deviceName: 'Counter' } });
  // Signs in before the block, so that there is a session to end and a refresh token to try
  // afterwards.
  const { body: tokens } = await signIn('cashier');
  const block = (id: string, message: string) =>
    ask('POST', `/platform/organizations/${id}/block`, { as: 'operator', body: { message } });

  // No pharmacy is found under this id, so those who run the service can't be blocked.
  expect((await block('operator', 'Never')).status).toBe(404);
  expect((await block('nirogdhara', ' ')).body.errors).toHaveProperty('message');
  // The spaces around the message are trimmed, as the refusal and the customer list below show.
  await block('nirogdhara', ' Call 1800 123. ');
  expect(hungUp).toHaveLength(1);
  // With this code the app keeps the bills that are open on the counters.
  const { status, body } = await ask('POST', '/auth/refresh', { body: tokens });
  expect([status, body.code]).toEqual([401, 'auth.refresh_token_reused']);
  // The right password gets as far as the block and its message, a 403; a wrong one ends in a
  // plain 401.
  const refused = await signIn('owner');
  expect(refused.status).toBe(403);
  expect(refused.body.detail).toBe(
    "Your pharmacy's access has been blocked by the Tarvelo admin. Call 1800 123.",
  );
  // Whoever doesn't know the password learns nothing of it.
  expect((await signIn('owner', 'a mere guess')).status).toBe(401);
  // The empty object matches any second pharmacy, but the list must have exactly two.
  expect(await customers()).toMatchObject([{ blocked: true, blockedMessage: 'Call 1800 123.' }, {}]);

  await ask('POST', '/platform/organizations/nirogdhara/unblock', { as: 'operator', body: {} });
  expect((await signIn('owner')).status).toBe(200);
});
