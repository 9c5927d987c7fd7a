/*
 * Drives the API client through scripted answers and checks what it sends, how long it waits and
 * which callbacks it calls. `clientAt` builds a client whose fetch plays the steps and whose
 * timers are stubbed, and hands back the arrays and mocks that the tests read afterwards. The
 * groups cover repeats and write keys, then the token refresh; the single tests cover the time
 * limit on a body and how a final answer becomes a result or an error.
 */
import { refusal } from '@/testing/fakeServer';

import { ApiError, isToBeLookedUp, isUnanswered } from './ApiError';
import { createApiClient, type ApiClientSettings } from './createApiClient';

type Step = number | 'no answer';

/** Plays the steps one after another; the last one goes on. */
function clientAt(steps: Step[], settings: Partial<ApiClientSettings> = {}) {
  const attempts: Record<string, string>[] = [];
  const waits: number[] = [];
  const reachable: boolean[] = [];
  const refreshSession = jest.fn(async () => true);
  const onSessionExpired = jest.fn();
  const fetchImpl = (async (_url: string, { headers }: RequestInit) => {
    // Read before the attempt is added, so the first call plays step 0. With [401, 401, 200] a
    // fourth attempt takes index min(3, 2) = 2, the 200 again.
    const step = steps[Math.min(attempts.length, steps.length - 1)];
    attempts.push(headers as Record<string, string>);
    if (step === 'no answer') throw new TypeError('no network');
    // The Response constructor throws when a 204 or 304 is given a body.
    return step === 204 || step === 304
      ? new Response(null, { status: step })
      : refusal(step ?? 200, { ok: true });
  }) as typeof fetch;
  // Pauses between attempts run at once and are noted. The default limit of one attempt, 15 000
  // ms, is neither noted nor run, since it would abort before the fetch begins. A test with a
  // shorter limit has to bring back the real timer first.
  jest.spyOn(global, 'setTimeout').mockImplementation(((run: () => void, ms: number) => {
    if (ms < 15_000) {
      waits.push(ms);
      run();
    }
    return 0;
  }) as never);
  const api = createApiClient({
    getBaseUrl: () => 'http://server',
    getAccessToken: () => 'token',
    getBranchId: () => 'branch',
    refreshSession,
    onSessionExpired,
    onReachable: (isReachable) => reachable.push(isReachable),
    fetchImpl,
    ...settings,
  });
  return { api, attempts, waits, reachable, refreshSession, onSessionExpired };
}

afterEach(() => jest.restoreAllMocks());

describe('repeating a call', () => {
  // After the steps come the expected number of attempts and the pauses between them. A 500 is
  // final because only 502, 503, 504 and a write still running count as passing; a posted question
  // gets no key, so it has no pauses to use.
  it.each<[string, 'get' | 'post' | 'asked', Step[], number, number[]]>([
    ['a read without an answer', 'get', ['no answer', 'no answer', 200], 3, [500, 1500]],
    ['a read that meets both troubles', 'get', ['no answer', 503, 200], 3, [500, 1500]],
    ['a read that fails for good', 'get', [500], 1, []],
    ['a question that is posted', 'asked', ['no answer'], 1, []],
    ['a write', 'post', ['no answer', 503, 200], 3, [500, 1500]],
  ])('%s', async (_case, kind, steps, attempted, waited) => {
    const { api, attempts, waits } = clientAt(steps);
    const options = { asks: kind === 'asked' };
    await (kind === 'get' ? api.get('/x') : api.post('/x', {}, options)).catch(() => undefined);
    expect([attempts.length, waits]).toEqual([attempted, waited]);
    expect(new Set(attempts.map((headers) => headers['X-Correlation-Id'])).size).toBe(attempted);
    // Reads send no key at all: their set holds a lone undefined, which also counts as 1.
    expect(new Set(attempts.map((headers) => headers['Idempotency-Key'])).size).toBe(1);
    expect(attempts.every((headers) => headers['Cache-Control'] === 'no-store')).toBe(true);
  });

  it('keeps the key of a write that names none until the server has answered it', async () => {
    // Without delays, one press is one attempt. The lost answer and the 500 both leave the key in
    // place; the 200 of the third press releases it, so the fourth gets a new one.
    const { api, attempts } = clientAt(['no answer', 500, 200], { retryDelaysMs: [] });
    for (let press = 0; press < 4; press += 1) await api.post('/x', { amount: 5 }).catch(() => undefined);
    const keys = attempts.map((headers) => headers['Idempotency-Key']);
    expect(keys.map((key) => key === keys[0])).toEqual([true, true, true, false]);

    await api.post('/x/quote', {}, { asks: true });
    expect(attempts.at(-1)).not.toHaveProperty('Idempotency-Key');
  });

  it('reports the server as gone only when it gives up', async () => {
    const { api, reachable } = clientAt(['no answer', 200]);
    await api.get('/x');
    expect(reachable).toEqual([true]);
    // The single step repeats through both pauses, so three attempts fail before the one report of
    // false.
    const gone = clientAt(['no answer']);
    await expect(gone.api.get('/x')).rejects.toMatchObject({ status: 0, code: 'network_error' });
    expect(gone.reachable).toEqual([false]);
  });
});

describe('an answer of 401', () => {
  it('renews the tokens once for all calls that meet it together', async () => {
    // Both calls use up a 401 and wait for the same refresh, then both go out again: 2 + 2 = 4
    // attempts.
    const { api, attempts, refreshSession } = clientAt([401, 401, 200]);
    await Promise.all([api.get('/x'), api.get('/y')]);
    expect([refreshSession.mock.calls.length, attempts.length]).toEqual([1, 4]);
  });

  it('ends the session when it cannot be renewed, but not when the renewed token is refused', async () => {
    const ended = clientAt([401], { refreshSession: async () => false });
    await expect(ended.api.get('/x')).rejects.toMatchObject({ status: 401 });
    expect(ended.onSessionExpired).toHaveBeenCalledTimes(1);
    // Here the refresh succeeds but the repeat meets 401 again. A call refreshes once at most, so
    // the second 401 is thrown as a plain error.
    const refused = clientAt([401]);
    await expect(refused.api.get('/x')).rejects.toMatchObject({ status: 401 });
    expect(refused.onSessionExpired).not.toHaveBeenCalled();
  });

  it('is an ordinary refusal for a call without credentials', async () => {
    const { api, attempts, refreshSession } = clientAt([401]);
    await expect(api.post('/x', {}, { auth: false })).rejects.toBeInstanceOf(ApiError);
    expect(refreshSession).not.toHaveBeenCalled();
    expect(attempts[0]).not.toHaveProperty('Authorization');
  });
});

it('gives up on an answer whose body never arrives', async () => {
  const stalled = (async (_url: string, { signal }: RequestInit) => ({
    status: 200,
    headers: new Headers(),
    text: () =>
      new Promise((_resolve, reject) => {
        signal?.addEventListener('abort', () => reject(new Error('aborted')));
      }),
  })) as unknown as typeof fetch;
  const { api } = clientAt([200], { fetchImpl: stalled, timeoutMs: 10, retryDelaysMs: [] });
  // The stub would run the 10 ms limit at once, before `text` listens for the abort, and the call
  // would never settle.
  jest.restoreAllMocks();
  await expect(api.get('/x')).rejects.toMatchObject({ code: 'timeout' });
});

// 304 gives null even with `raw`, because the status is looked at before the text.
it.each([
  [304, { raw: true }, null],
  [204, {}, null],
  [200, {}, { ok: true }],
  [200, { raw: true }, '{"ok":true}'],
])('answers %s with %j', async (status, options, result) => {
  expect(await clientAt([status]).api.get('/x', options)).toEqual(result);
});

it('takes a write that is answered with nothing as done, unless the answer is needed', async () => {
  const { api } = clientAt([204]);
  expect(await api.send('POST', '/x')).toBe(true);
  expect(await api.post('/x', {}, { asks: true })).toBeNull();
  // The 204 says it is done but carries no result, so `post` fails with `no_result`, and the
  // caller has to look the record up.
  const failure = await api.post('/x').catch((error: unknown) => error);
  expect([isUnanswered(failure), isToBeLookedUp(failure)]).toEqual([true, true]);
});

it('words an answer that says nothing of itself', async () => {
  const fetchImpl = (async () => new Response('<html>', { status: 404 })) as unknown as typeof fetch;
  const { api } = clientAt([200], { fetchImpl });
  await expect(api.get('/x')).rejects.toMatchObject({
    code: 'http_error',
    detail: 'Request failed (404).',
    problem: {},
  });
});
