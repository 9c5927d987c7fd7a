/*
 * Tests the request handling that routes share, by sending requests to a pharmacy opened anew for
 * each test. Some tests use the app's real routes; others add small ones under "/test" to look at
 * a single rule. They go from access and malformed input, through caching and saving, to records
 * found by id and to repeated writes. Both describe blocks set up their routes in a beforeEach
 * that runs after the one that opens the pharmacy.
 */
import { everywhere } from './access';
import { byId } from './byId';
import { nextVersion } from './nextVersion';
import { refuse } from './refuse';
import { announce } from '../notifications/announce';
import { newBranch } from '../setup/branch';
import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => {
  jest.restoreAllMocks();
  return pharmacy.close();
});

// Each row gives the user, the selected branch, the path and the error code, where undefined means
// that the answer carries no code. A `branchId` in the query beats the selected branch, so the
// cashier at kothrud is refused for hadapsar. Without any branch the permission has to hold in the
// whole business: the owner passes there and the operator doesn't. Deliveries still end in
// `branch.required`, because their handler asks for the branch itself.
it.each([
  ['cashier', 'kothrud', '/customers/receivables', undefined],
  ['cashier', 'kothrud', '/purchasing/payables', 'auth.permission_denied'],
  ['stock', 'hadapsar', '/purchasing/payables', undefined],
  ['cashier', 'hadapsar', '/customers/receivables', 'auth.branch_unavailable'],
  ['cashier', 'kothrud', '/sales/deliveries?branchId=hadapsar', 'auth.branch_unavailable'],
  ['cashier', 'nowhere', '/customers/receivables', 'auth.branch_header_invalid'],
  ['owner', undefined, '/customers/receivables', undefined],
  ['owner', undefined, '/sales/deliveries', 'branch.required'],
  ['operator', undefined, '/customers/receivables', 'auth.permission_denied'],
])('answers %s at %s on %s with the error %s', async (as, branch, path, code) => {
  expect((await pharmacy.ask('GET', path, { as, branch })).body.code).toBe(code);
});

it('reports a failure with its code, sentence, fields and the id that the device sent', async () => {
  const headers = { 'x-correlation-id': 'attempt-1' };
  // A username of one space counts as missing, and the fields left out are reported in the same
  // answer.
  const answer = await pharmacy.ask('POST', '/auth/login', { body: { username: ' ' }, headers });
  expect(answer.status).toBe(400);
  expect(answer.headers).toMatchObject({ 'x-correlation-id': 'attempt-1', 'cache-control': 'no-store' });
  expect(answer.body).toEqual({
    code: 'validation_failed',
    title: 'One or more fields are invalid.',
    detail: 'One or more fields are invalid.',
    values: {},
    errors: {
      username: ['Username is required.'],
      password: ['Password is required.'],
      deviceName: ['Device name is required.'],
    },
    correlationId: 'attempt-1',
  });
});

it('refuses what is not made as the app makes it', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  const [cashier] = pharmacy.state.users.where({ username: 'cashier' });
  // The first three have a wrong type or a filter given twice. The zeros in `lines` make about 1
  // MB of JSON, far below the 12 MiB of MAX_REQUEST_BYTES, so that 413 comes from another limit.
  // The last body is valid JSON, but a string instead of an object.
  const wrong = [
    ['PUT', `/users/${cashier?.id}/roles`, { roles: 'all' }],
    ['POST', '/customers', { name: 'Asha', mobile: 98765 }],
    ['GET', '/documents?search=a&search=b', undefined],
    ['POST', '/signup/start', { fullName: 'x'.repeat(20_000) }],
    ['POST', '/nowhere', { fullName: 'x'.repeat(20_000) }],
    ['POST', '/sales/quote', { lines: Array(500_001).fill(0) }],
    ['POST', '/sales/quote', JSON.stringify('x'.repeat(20_000))],
  ] as const;
  const headers = { 'content-type': 'application/json' };
  const statuses = [];
  // Sent one after the other, so the statuses stand in the order of the rows.
  for (const [method, path, body] of wrong) {
    const question = { as: 'owner', branch: 'kothrud', body: body as object, headers };
    statuses.push((await pharmacy.ask(method, path, question)).status);
  }
  expect(statuses).toEqual([400, 400, 400, 413, 413, 413, 400]);
});

it('reads nothing of what somebody sends who isn’t signed in', async () => {
  const body = 'no JSON' as unknown as object;
  const headers = { 'content-type': 'application/json' };
  const answers = ['/customers', '/auth/login'].map((path) => pharmacy.ask('POST', path, { body, headers }));
  // The same broken body gives two answers: "/customers" checks the session in onRequest, before
  // parsing, while "/auth/login" is open to anyone and gets as far as the JSON.
  expect((await Promise.all(answers)).map(({ status }) => status)).toEqual([401, 400]);
});

it('looks only for the beginning of a search that is pages long', async () => {
  // The name has 15 characters, so the cut at 100 keeps it with 85 spaces and drops the pasted
  // words. The customer is found only if those words are gone.
  const search = encodeURIComponent(`Sunanda Gokhale ${' '.repeat(100)} and what else was pasted`);
  const { body } = await pharmacy.ask('GET', `/customers?search=${search}`, { as: 'owner' });
  expect(body.items[0]).toMatchObject({ name: 'Sunanda Gokhale' });
});

it('sends nothing again that the device already has', async () => {
  const ask = (headers = {}) => pharmacy.ask('GET', '/catalog/scan-index', { as: 'owner', headers });
  const { headers, body } = await ask();
  // An entity tag is quoted by the HTTP standard, so the quotes belong to the value that the
  // device sends back.
  expect(headers.etag).toBe(`"${body.version}"`);
  expect(await ask({ 'if-none-match': `"${body.version}"` })).toMatchObject({ status: 304, body: '' });
  expect((await ask({ 'if-none-match': '"older"' })).status).toBe(200);
});

it('says that a change is done only once it is kept, however little there is to answer', async () => {
  const { api, ask, service } = pharmacy;
  jest.spyOn(console, 'error').mockImplementation();
  // Fastify takes no new routes once it has started, so both are added before the first request.
  api.post('/test/empty', 'signedIn', () => undefined);
  api.post('/test/full', 'signedIn', () => ({ done: true }));
  expect((await ask('POST', '/test/empty', { as: 'owner' })).status).toBe(204);
  // This works after the routes were added because the handler reads `service.save` anew for each
  // write. A rejected save replaces the result of the answer, so even the empty one becomes a 500
  // instead of a 204.
  service.save = () => Promise.reject(new Error('The disk is full.'));
  expect((await ask('POST', '/test/empty', { as: 'owner' })).status).toBe(500);
  expect((await ask('POST', '/test/full', { as: 'owner' })).status).toBe(500);
});

describe('a record found by its id', () => {
  beforeEach(() => {
    const { api, state } = pharmacy;
    const deliveries = byId(state.deliveries, 'not_found');
    const [delivery] = state.deliveries.all();
    // A copy of a seeded delivery gets a known id, version and branch, on which the tests below
    // rely.
    if (delivery) state.deliveries.put({ ...delivery, id: 'd', version: 4, branchId: 'kothrud' });
    // nextVersion compares the version in the body with the stored one and gives the next, here 4
    // to 5.
    api.put('/test/deliveries/:id', 'sales.cancel', deliveries, (found, { body }) =>
      state.deliveries.put({ ...found, version: nextVersion(found, body) }),
    );
    api.remove('/test/deliveries/:id', everywhere('sales.cancel'), deliveries, ({ id }) =>
      state.deliveries.remove(id),
    );
    // A branch of another organization, which not even the owner can reach.
    state.branches.put(
      newBranch({ id: 'far', organizationId: 'another', code: 'F', name: '', stateCode: '27' }),
    );
  });

  const put = async (as: string, branch: string, body: object) =>
    (await pharmacy.ask('PUT', '/test/deliveries/d', { as, branch, body })).body;

  it('is judged by the rights in its own branch, whatever is selected', async () => {
    const { users } = pharmacy.state;
    const elsewhere = { roleId: 'nirogdhara-cashier', branchId: 'baner' };
    // The old roles are spread in because `roles` is replaced as a whole; without them the manager
    // would lose the right in kothrud.
    users.change('manager', { roles: [...(users.get('manager')?.roles ?? []), elsewhere] });
    // The manager is just a cashier in the selected baner, yet may change the delivery, since it
    // lies in kothrud.
    expect(await put('manager', 'baner', { version: 4 })).toMatchObject({ id: 'd', version: 5 });
    expect((await put('cashier', 'kothrud', { version: 5 })).code).toBe('auth.permission_denied');
    // Nor may it be moved to where the user has no such right.
    expect((await put('manager', 'kothrud', { version: 5, branchId: 'baner' })).code).toBe(
      'auth.permission_denied',
    );

    pharmacy.state.deliveries.change('d', { branchId: 'far' });
    // The answer is `not_found` and not a denied permission, so it doesn't reveal that the record
    // exists.
    expect((await put('owner', 'kothrud', { version: 5 })).code).toBe('not_found');
  });

  it('keeps what somebody else has changed meanwhile', async () => {
    expect((await put('owner', 'kothrud', { version: 4 })).version).toBe(5);
    // The manager still holds version 4 while the record is at 5, so the write is refused instead
    // of overwriting the owner's.
    const late = await pharmacy.ask('PUT', '/test/deliveries/d', { as: 'manager', body: { version: 4 } });
    expect(late).toMatchObject({ status: 409, body: { code: 'concurrency_conflict' } });
  });

  it('stays as it was when a request is refused halfway, and nobody hears of it', async () => {
    const { api, service, state, told } = pharmacy;
    const before = state.deliveries.all();
    api.post('/test/deliveries', 'sales.create', () => {
      // The inner attempt succeeds, but it runs inside the one that addRoute puts around the
      // handler. The later refusal has to undo its changes too and hold back its announcement.
      service.attempt(() => {
        for (const { id } of before) state.deliveries.change(id, { status: 'Cancelled' });
        announce(service, { type: 'invoice.cancelled', branchId: 'kothrud', payload: {} });
      });
      state.deliveries.remove('d');
      refuse('sales.lines_invalid');
    });
    await pharmacy.ask('POST', '/test/deliveries', { as: 'cashier', branch: 'kothrud' });
    expect(state.deliveries.all()).toEqual(before);
    expect(told).toEqual([]);
  });

  it('can need a right in the whole business', async () => {
    const remove = (as: string) => pharmacy.ask('DELETE', '/test/deliveries/d', { as, branch: 'kothrud' });
    // The manager may cancel in kothrud, as the version test shows, but `everywhere` asks for the
    // right in all branches.
    expect((await remove('manager')).body.code).toBe('auth.permission_denied');
    expect((await remove('owner')).status).toBe(204);
    expect((await remove('owner')).body.code).toBe('not_found');
  });
});

describe('a write with an idempotency key', () => {
  const KEY = '7f1e2c34-0000-4000-8000-000000000001';
  let bills: unknown[];
  // A test can replace this to make something happen while a bill is being written.
  let meanwhile: () => Promise<void>;

  beforeEach(() => {
    bills = [];
    meanwhile = async () => undefined;
    pharmacy.api.post('/test/bills', 'sales.create', async ({ body }) => {
      await meanwhile();
      const { amount } = body as { amount: number };
      if (amount < 0) refuse('sales.lines_invalid');
      // `push` returns the new length, so the number tells how often the handler has got this far:
      // a repeat that ran again would answer 2.
      return { number: bills.push(amount) };
    });
  });

  // An undefined password is dropped when the body becomes JSON, so such requests have no password
  // field at all.
  const post = (amount: number, key = KEY, as = 'cashier', password?: string) =>
    pharmacy.ask('POST', '/test/bills', {
      as,
      branch: 'kothrud',
      body: { amount, password },
      headers: { 'idempotency-key': key },
    });

  it('is done once, however often it is sent', async () => {
    const isRepetition = { 'idempotent-replayed': 'true' };
    expect(await post(250)).toMatchObject({
      headers: { 'idempotent-replayed': 'false' },
      body: { number: 1 },
    });
    expect(await post(250)).toMatchObject({ headers: isRepetition, body: { number: 1 } });
    // The fingerprint covers the body, so another amount under the same key is a conflict and not
    // a repeat.
    expect(await post(300)).toMatchObject({ status: 409, body: { code: 'idempotency.key_reused' } });
    expect(bills).toEqual([250]);
    // Answers are kept under the user's id and the key together, so the manager's request is a new
    // write.
    expect((await post(250, KEY, 'manager')).body).toEqual({ number: 2 });
  });

  it('is another one with another password, of which nothing is kept', async () => {
    expect((await post(250, KEY, 'cashier', 'monsoon-1')).body).toEqual({ number: 1 });
    // The kept fingerprint has no password in it; the difference shows through a second one, held
    // in memory beside the saved answer.
    expect((await post(250, KEY, 'cashier', 'monsoon-2')).body.code).toBe('idempotency.key_reused');
    const { savedAnswers } = pharmacy.service.state;
    // As after a restart.
    savedAnswers.load(JSON.parse(JSON.stringify(savedAnswers.all())));
    // Loading parsed copies cuts the tie to the fingerprint in memory, which hangs on the object
    // itself. Without it the password can't be compared, so even a different one gets the first
    // answer.
    expect((await post(250, KEY, 'cashier', 'monsoon-2')).body).toEqual({ number: 1 });
  });

  it('may be corrected under the same key while it was refused', async () => {
    // A failed run is dropped and not saved, which leaves the key free for the corrected amount.
    expect((await post(-1)).body.code).toBe('sales.lines_invalid');
    expect((await post(250)).body).toEqual({ number: 1 });
  });

  it('is not started again while the first one still runs, and answered as that is', async () => {
    let second: ReturnType<typeof post> | undefined;
    meanwhile = async () => {
      // The second request leaves while the first waits in its handler. `??=` keeps a handler that
      // wrongly ran again from sending a third.
      second ??= post(250);
      // One turn of the event loop gives the second request time to arrive before the first goes
      // on.
      await new Promise(setImmediate);
    };
    expect((await post(250)).body).toEqual({ number: 1 });
    expect((await second)?.body).toEqual({ number: 1 });
  });

  it('needs a proper key', async () => {
    // Five characters are too few: a key has 8 to 100 letters, digits, underscores or hyphens.
    expect((await post(250, 'short')).body.code).toBe('idempotency.key_invalid');
  });
});
