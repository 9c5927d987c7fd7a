/*
 * Runs the session against a fake server and a token store in memory, and checks what it does when
 * calls are refused, come late or overlap. `sessionAt` builds the three together, a test replaces
 * just the answers it is about, and `held` lets it choose when an answer arrives. `retry` restores
 * the session from the stored token; after that the tests look at the state, at what the server
 * was sent and at what is left in the store. A bill draft among the secrets shows whether the
 * user's data was cleared.
 */
import { readSecret, removeSecret, writeSecret } from '@/platform/secureStore';
import { fakeServer, refusal, CASHIER, type Answers } from '@/testing/fakeServer';
import { memoryTokenStore } from '@/testing/memoryTokenStore';

import { createSession } from './createSession';

const DRAFT = 'com.tarvelo.mobile.bill-draft.user-1.branch-1';
/**
 * The cashier's first branch under two ids, so that the id alone tells which one is selected.
 */
const TWO_BRANCHES = {
  ...CASHIER,
  branches: ['branch-1', 'branch-2'].map((branchId) => ({ ...CASHIER.branches[0]!, branchId })),
};

/**
 * Starts with a stored token unless a test passes its own store. The session does nothing until
 * the test calls it.
 */
function sessionAt(answers: Answers = {}, store = memoryTokenStore('stored')) {
  const server = fakeServer(answers);
  const session = createSession({
    fetchImpl: server.fetchImpl,
    retryDelaysMs: [],
    tokenStore: store,
    // Clears the one draft that these tests write, so reading it afterwards tells whether the
    // session asked for the clearing.
    clearAllBillDrafts: () => removeSecret(DRAFT),
  });
  return { server, session, store };
}

/** An answer that the test gives when it wants to. */
function held<T>() {
  // A promise runs its function at once, so `give` is set before it is returned.
  let give!: (answer: T) => void;
  const answer = new Promise<T>((resolve) => {
    give = resolve;
  });
  return { answer, give };
}

// Written anew for each test, as some of them clear it: a null read later then means that this
// test's session removed it.
beforeEach(() => writeSecret(DRAFT, 'half a bill'));

describe('restoring a session', () => {
  it('signs in with the stored token and branch', async () => {
    const store = memoryTokenStore('stored', 'branch-2');
    const { session, server } = sessionAt({ 'GET /api/v1/auth/me': () => TWO_BRANCHES }, store);
    await session.retry();
    expect(session.getState()).toMatchObject({ status: 'signedIn', branchId: 'branch-2', notice: null });
    expect(server.sent('POST /api/v1/auth/refresh')[0]?.body).toEqual({ refreshToken: 'stored' });
  });

  it('stays at its branch when another window has chosen another one', async () => {
    const store = memoryTokenStore('stored', 'branch-1');
    const { session } = sessionAt({ 'GET /api/v1/auth/me': () => TWO_BRANCHES }, store);
    await session.retry();
    // Writes to the store directly, as another window would, without telling this session.
    await store.setBranchId('branch-2');
    await session.refreshMe();
    expect(session.getState().branchId).toBe('branch-1');
  });

  it('notices by itself that a branch was closed, and says so until the user goes on in another', async () => {
    const [first, second] = TWO_BRANCHES.branches;
    let branches = [first, second];
    const { session, store } = sessionAt({
      'GET /api/v1/auth/me': () => ({ ...CASHIER, branches }),
      'GET /api/v1/products': () => {
        throw refusal(403, { code: 'auth.branch_unavailable' });
      },
    });
    await session.retry();
    // The branch disappears only after the restore, so the session has already settled in branch-1
    // and has something to lose.
    branches = [second];
    await session.api.get('/api/v1/products').catch(() => undefined);
    await session.refreshMe();
    expect(session.getState()).toMatchObject({ branchId: 'branch-2', lostBranch: { name: first?.name } });
    // Branch-2 is already the present one, but choosing it is what confirms the move: it clears
    // the notice and stores the id.
    await session.selectBranch('branch-2');
    expect([session.getState().lostBranch, await store.getBranchId()]).toEqual([null, 'branch-2']);
  });

  it('notices by itself that a right was taken', async () => {
    let permissions = ['sales.create'];
    const { session } = sessionAt({
      'GET /api/v1/auth/me': () => ({ ...CASHIER, branches: [{ ...CASHIER.branches[0], permissions }] }),
      'POST /api/v1/sales': () => {
        throw refusal(403, { code: 'auth.permission_denied' });
      },
    });
    await session.retry();
    permissions = ['inventory.view'];
    await session.api.post('/api/v1/sales').catch(() => undefined);
    // The caller gets its refusal without waiting for the user to be loaded again. One turn of the
    // timer lets that load end.
    await new Promise((resolve) => setTimeout(resolve));
    expect(session.getState().me?.branches[0]?.permissions).toEqual(['inventory.view']);
  });

  // Each row holds the case, the stored token, the server's refusal, the expected status and what
  // is left of the draft. The draft outlives a token that looks stolen and a server in trouble,
  // but not a missing or refused token.
  it.each([
    ['no token is stored', null, {}, 'signedOut', null],
    [
      'the server refuses the token',
      'stored',
      { status: 401, code: 'auth.invalid_refresh_token' },
      'signedOut',
      null,
    ],
    [
      'the token looks stolen',
      'stored',
      { status: 401, code: 'auth.refresh_token_reused' },
      'signedOut',
      'half a bill',
    ],
    ['the server has trouble', 'stored', { status: 500 }, 'unreachable', 'half a bill'],
  ])('when %s', async (_case, token, problem, status, draft) => {
    const refuse = () => {
      // A problem without a status becomes a 500, which would lead to another status than signed
      // out. The row without a token thus also shows that no refresh decides it.
      throw refusal('status' in problem ? Number(problem.status) : 500, problem);
    };
    const { session } = sessionAt({ 'POST /api/v1/auth/refresh': refuse }, memoryTokenStore(token));
    await session.retry();
    expect(session.getState().status).toBe(status);
    expect(await readSecret(DRAFT)).toBe(draft);
  });

  it('posts the same token once more when another refresh was in progress', async () => {
    let isFirst = true;
    const { session, server } = sessionAt({
      'POST /api/v1/auth/refresh': () => {
        if (!isFirst) return { accessToken: 'a', refreshToken: 'b' };
        // Changed before the refusal is thrown, so that the second call gets the tokens.
        isFirst = false;
        throw refusal(409, { code: 'auth.refresh_in_progress' });
      },
    });
    await session.retry();
    expect(session.getState().status).toBe('signedIn');
    expect(server.sent('POST /api/v1/auth/refresh').map(({ body }) => body)).toEqual([
      { refreshToken: 'stored' },
      { refreshToken: 'stored' },
    ]);
  });

  it('never posts one token twice when two restores run at once', async () => {
    let number = 0;
    // Numbers the tokens: the first refresh hands out token-1, the second token-2.
    const { session, server } = sessionAt({
      'POST /api/v1/auth/refresh': () => ({ accessToken: 'a', refreshToken: `token-${(number += 1)}` }),
    });
    await Promise.all([session.retry(), session.retry()]);
    // The second restore has to read the store after the first has written to it. Had both read it
    // at the start, both would have posted "stored".
    expect(server.sent('POST /api/v1/auth/refresh').map(({ body }) => body)).toEqual([
      { refreshToken: 'stored' },
      { refreshToken: 'token-1' },
    ]);
  });
});

describe('a sign-out', () => {
  it('leaves nothing of the user on the device, also without a network', async () => {
    const { session, store } = sessionAt({
      'POST /api/v1/auth/logout': () => {
        // What `fetch` throws when it can't reach a server, as opposed to an answer that refuses.
        throw new TypeError('no network');
      },
    });
    await session.retry();
    await session.signOut();
    expect(session.getState()).toMatchObject({ status: 'signedOut', me: null, branchId: null });
    expect([await store.getRefreshToken(), await store.getBranchId(), await readSecret(DRAFT)]).toEqual([
      null,
      null,
      null,
    ]);
  });

  it.each(['POST /api/v1/auth/refresh', 'GET /api/v1/auth/me'])(
    'is not undone by a late answer to %s',
    async (call) => {
      const late = held<unknown>();
      const { session, store } = sessionAt({ [call]: () => late.answer });
      const restore = session.retry();
      // The held call is still open here, so the sign-out must end without waiting for its answer,
      // or the test would hang.
      await session.signOut();
      // The late answer is a good one in both cases, with a user or new tokens, and would sign in
      // again if the session still heeded it.
      late.give(call.startsWith('GET') ? CASHIER : { accessToken: 'late', refreshToken: 'late' });
      await restore;
      expect(session.getState().status).toBe('signedOut');
      expect(await store.getRefreshToken()).toBeNull();
    },
  );

  it("keeps an unfinished call from going out in the next user's name", async () => {
    const late = held<void>();
    const { session, server } = sessionAt({
      'POST /api/v1/sales': async () => {
        await late.answer;
        throw refusal(401, { code: 'auth.unauthenticated' });
      },
    });
    await session.retry();
    const sale = session.api.post('/api/v1/sales', {}, { idempotencyKey: 'bill-1' });
    await session.signOut();
    await session.signIn('next', 'password');
    // The 401 arrives when the next user's token is already in use. A client that simply renewed
    // and repeated the call would send the sale a second time, under that user.
    late.give();
    await expect(sale).rejects.toMatchObject({ status: 401 });
    expect(server.sent('POST /api/v1/sales')).toHaveLength(1);
    expect(session.getState().status).toBe('signedIn');
  });

  it('pressed twice does not sign out whoever signs in meanwhile', async () => {
    const late = held<null>();
    // The first logout is answered at once. A second one, if it is sent, waits until the next user
    // has signed in.
    const answers = [Promise.resolve(null), late.answer];
    const { session } = sessionAt({ 'POST /api/v1/auth/logout': () => answers.shift() });
    await session.retry();
    const presses = [session.signOut(), session.signOut()];
    await presses[0];
    await session.signIn('next', 'password');
    late.give(null);
    await Promise.all(presses);
    expect(session.getState().status).toBe('signedIn');
  });

  it('follows when the session can no longer be renewed, and says so', async () => {
    const { session, store } = sessionAt({
      'GET /api/v1/sales': () => {
        throw refusal(401, { code: 'auth.unauthenticated' });
      },
    });
    await session.retry();
    // Leaves nothing to renew the session with, so the 401 can't be mended by a refresh.
    await store.setRefreshToken(null);
    await expect(session.api.get('/api/v1/sales')).rejects.toMatchObject({ status: 401 });
    // The call is refused first; the sign-out that follows from it gets a turn of the timer to
    // end.
    await new Promise((resolve) => setTimeout(resolve));
    expect(session.getState()).toMatchObject({
      status: 'signedOut',
      notice: 'Your session has ended. Sign in again.',
    });
  });
});

describe('choosing a branch', () => {
  it('changes neither the screen nor the requests when it cannot be stored', async () => {
    const store = memoryTokenStore('stored');
    // Replaced before the session is created, so that choosing a branch meets a store that fails.
    store.setBranchId = async () => {
      throw new Error('The device could not store the entry.');
    };
    const { session, server } = sessionAt({ 'GET /api/v1/auth/me': () => TWO_BRANCHES }, store);
    await session.retry();
    await expect(session.selectBranch('branch-2')).rejects.toThrow('could not store');
    await session.api.get('/api/v1/notifications/unread-count');
    expect(session.getState().branchId).toBe('branch-1');
    // The header of the latest request shows the branch that the client really uses, which must
    // agree with the state.
    expect(server.requests.at(-1)?.headers['X-Branch-Id']).toBe('branch-1');
  });
});

it.each(['loading the user', 'storing the tokens'])(
  'does not change a password twice when only %s failed',
  async (failing) => {
    let hasTrouble = false;
    const store = memoryTokenStore('stored');
    // Taken out before it is replaced, so that the new function can still store tokens while there
    // is no trouble.
    const { setRefreshToken } = store;
    store.setRefreshToken = async (token) => {
      if (hasTrouble && failing === 'storing the tokens') throw new Error('The device is full.');
      await setRefreshToken(token);
    };
    const { session, server } = sessionAt(
      {
        'POST /api/v1/auth/change-password': () => ({ accessToken: 'new', refreshToken: 'new' }),
        'GET /api/v1/auth/me': () => {
          if (hasTrouble) throw refusal(500);
          return CASHIER;
        },
      },
      store,
    );
    await session.retry();
    // Begins after the restore, which needs both the store and the user. The server still accepts
    // the new password, and only the step after it fails.
    hasTrouble = true;
    await expect(session.changePassword('old password', 'new password')).rejects.toThrow();
    hasTrouble = false;
    // The same call again has to finish what was left undone. Posting once more would send an old
    // password that the server has already replaced.
    await session.changePassword('old password', 'new password');
    expect(server.sent('POST /api/v1/auth/change-password')).toHaveLength(1);
    // The last request carries the token from the password change, so the session went on with it
    // although the first attempt failed.
    expect(server.requests.at(-1)?.headers.Authorization).toBe('Bearer new');
    expect(await store.getRefreshToken()).toBe('new');
  },
);
