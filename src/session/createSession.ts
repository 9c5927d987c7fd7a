import { ApiError } from '@/api/ApiError';
import { DEFAULT_API_BASE_URL } from '@/api/config';
import { createApiClient, type ApiClientSettings } from '@/api/createApiClient';
import { t } from '@/i18n/translate';
import { device } from '@/platform/device';
import { windowNews } from '@/platform/windowNews';

import type { MeRecord } from './access';
import { createQueue } from './createQueue';
import { exchangeRefreshToken, refreshInTurn, tokenStore, type TokenPair, type TokenStore } from './tokens';

export interface SessionState {
  status: 'restoring' | 'unreachable' | 'signedOut' | 'signedIn';
  me: MeRecord | null;
  /** The selected branch; every request carries it. */
  branchId: string | null;
  /** Where the user worked until that branch was closed to them; nothing once they know of it. */
  lostBranch: { name: string | undefined } | null;
  /** Why the user is asked to sign in again or to retry. */
  notice: string | null;
  /** The last call gave up without an answer. */
  serverUnreachable: boolean;
}

export interface SessionOptions extends Pick<ApiClientSettings, 'fetchImpl' | 'retryDelaysMs'> {
  tokenStore?: TokenStore;
  /** Removes what users have left unfinished on this device, before somebody else signs in; it never fails. */
  clearAllBillDrafts: () => Promise<void>;
}

/** Whoever signs out must not wait long for a server that doesn't answer. */
const SIGN_OUT_TIMEOUT_MS = 5000;

/** What the server says to somebody whose rights are no longer those that the screens know. */
const LOSSES = ['auth.branch_unavailable', 'auth.permission_denied'];

const NOBODY = { me: null, branchId: null, notice: null, lostBranch: null };

/**
 * The session behind the screens: tokens, user and branch, and the one client of the server.
 *
 * Sessions are numbered. On a shared device an answer that arrives after a sign-out belongs to nobody, so
 * work that began under an earlier number stores nothing and changes nothing.
 */
export function createSession({
  tokenStore: store = tokenStore,
  clearAllBillDrafts,
  ...clientOptions
}: SessionOptions) {
  let state: SessionState = { status: 'restoring', ...NOBODY, serverUnreachable: false };
  let sessionNumber = 0;
  let accessToken: string | null = null;
  let baseUrl = DEFAULT_API_BASE_URL;
  /** The server took our refresh token for a stolen one; the unfinished bills stay, their owner comes back. */
  let isTokenReused = false;
  /** The server has changed the password, but its new session isn't open yet. */
  let changed: { password: string; tokens: TokenPair } | null = null;
  const storedTokens = new WeakSet<TokenPair>();
  let pendingUser: Promise<void> | null = null;

  const listeners = new Set<() => void>();
  const inStore = createQueue();

  const api = createApiClient({
    ...clientOptions,
    getBaseUrl: () => baseUrl,
    getAccessToken: () => accessToken,
    getBranchId: () => state.branchId,
    getSession: () => sessionNumber,
    refreshSession: refreshTokens,
    onSessionExpired: () => {
      // Several calls can report the same end; the first one has already taken the token away.
      if (accessToken) void endSession(t('auth.sessionEnded'), isTokenReused);
    },
    onRefused: noticeRefusal,
    onReachable: (reachable) => {
      if (state.serverUnreachable === reachable) update({ serverUnreachable: !reachable });
    },
  });

  /** The user has lost a branch or a right: all calls that notice it ask for the user once. */
  function noticeRefusal(code = ''): void {
    if (!LOSSES.includes(code) || state.status !== 'signedIn') return;
    pendingUser ??= loadUser()
      .catch(() => undefined)
      .finally(() => {
        pendingUser = null;
      });
  }

  function update(change: Partial<SessionState>): void {
    state = { ...state, ...change };
    listeners.forEach((listener) => listener());
  }

  function ensureCurrent(number: number): void {
    if (number === sessionNumber) return;
    throw new ApiError({ status: 401, code: 'auth.unauthenticated', message: t('auth.sessionEnded') });
  }

  /** Writes go one after another, and none of an ended session reaches the store. */
  function storeFor(number: number, write: () => Promise<void>): Promise<void> {
    return inStore(async () => {
      ensureCurrent(number);
      await write();
    });
  }

  async function keepTokens(tokens: TokenPair, number: number): Promise<void> {
    ensureCurrent(number);
    accessToken = tokens.accessToken;
    await storeFor(number, () => store.setRefreshToken(tokens.refreshToken));
  }

  /** False when there is nothing to renew the session with, or the server refuses it. */
  function refreshTokens(): Promise<boolean> {
    const number = sessionNumber;
    return refreshInTurn(async () => {
      const refreshToken = await inStore(() => store.getRefreshToken());
      ensureCurrent(number);
      if (!refreshToken) return false;
      let tokens: TokenPair;
      try {
        tokens = await exchangeRefreshToken(api, refreshToken);
      } catch (error) {
        ensureCurrent(number);
        const status = error instanceof ApiError ? error.status : undefined;
        if (status === 401) {
          isTokenReused = (error as ApiError).code === 'auth.refresh_token_reused';
          return false;
        }
        if (status !== 409) throw error;
        tokens = await exchangeRefreshToken(api, refreshToken);
      }
      await keepTokens(tokens, number);
      return true;
    });
  }

  async function loadUser(number = sessionNumber): Promise<void> {
    const me = await api.get<MeRecord>('/api/v1/auth/me');
    const storedBranchId = await inStore(() => store.getBranchId());
    ensureCurrent(number);
    // Another window may have stored another branch; this one stays where its user works.
    const wantedId = state.status === 'signedIn' ? state.branchId : storedBranchId;
    const { branch, isMoved } = workplaceIn(me, wantedId);
    const lostBranch = isMoved
      ? { name: state.me?.branches.find(({ branchId }) => branchId === wantedId)?.name }
      : state.lostBranch;
    const news = {
      status: 'signedIn',
      me,
      branchId: branch?.branchId ?? null,
      notice: null,
      lostBranch,
    } as const;
    // Mostly nothing has changed, and then nothing needs to be drawn again.
    if (JSON.stringify({ ...state, ...news }) !== JSON.stringify(state)) update(news);
  }

  async function restore(): Promise<void> {
    const number = sessionNumber;
    update({ status: 'restoring' });
    baseUrl = DEFAULT_API_BASE_URL;
    try {
      if (await refreshTokens()) return await loadUser(number);
      if (!isTokenReused) await clearAllBillDrafts();
      ensureCurrent(number);
      sessionNumber += 1;
      update({ status: 'signedOut', ...NOBODY });
    } catch (error) {
      if (number !== sessionNumber) return;
      update({ status: 'unreachable', ...NOBODY, notice: error instanceof Error ? error.message : null });
    }
  }

  /** From now on the answers that are still on their way belong to nobody. */
  function leaveSession(): void {
    sessionNumber += 1;
    accessToken = null;
    changed = null;
  }

  async function endSession(notice: string | null, keepsDrafts: boolean): Promise<void> {
    leaveSession();
    await Promise.allSettled([inStore(() => store.clearSession()), keepsDrafts || clearAllBillDrafts()]);
    update({ status: 'signedOut', ...NOBODY, notice });
    windowNews.tell('session');
  }

  /** For a sign-in that names its server; the app's own screen names none. */
  async function selectServer(url?: string): Promise<void> {
    if (!url || url === baseUrl) return;
    baseUrl = url.replace(/\/+$/, '');
    await inStore(() => store.setServerUrl(baseUrl));
  }

  /** Called again with the same pair after a failure, it does only what is missing. */
  async function openSession(tokens: TokenPair, number: number): Promise<void> {
    if (!storedTokens.has(tokens)) {
      await keepTokens(tokens, number);
      storedTokens.add(tokens);
    }
    await loadUser(number);
  }

  return {
    api,
    getState: () => state,
    subscribe(listener: () => void) {
      listeners.add(listener);
      return () => {
        listeners.delete(listener);
      };
    },

    retry: restore,
    refreshMe: () => loadUser(),
    selectServer,
    deviceName,
    serverUrl: () => baseUrl,
    hubUrl: () => `${baseUrl}/hubs/notifications`,

    /** Another window has signed in or out: what is stored now holds here, too. */
    async follow(): Promise<void> {
      const isOpen = Boolean(await inStore(() => store.getRefreshToken()).catch(() => null));
      if (!isOpen && state.status === 'signedOut') return;
      leaveSession();
      if (isOpen) await restore();
      else update({ status: 'signedOut', ...NOBODY });
    },

    async signIn(username: string, password: string, serverUrl?: string): Promise<void> {
      const number = sessionNumber;
      await selectServer(serverUrl);
      const body = { username, password, deviceName: deviceName() };
      await openSession(
        await api.post<TokenPair>('/api/v1/auth/login', body, { auth: false, asks: true }),
        number,
      );
      windowNews.tell('session');
    },

    /** Signs in with tokens that a sign-up has given. */
    async startSession(tokens: TokenPair): Promise<void> {
      await openSession(tokens, sessionNumber);
      windowNews.tell('session');
    },

    async signOut(): Promise<void> {
      const number = sessionNumber;
      const refreshToken = await inStore(() => store.getRefreshToken()).catch(() => null);
      if (refreshToken) {
        const options = { auth: false, asks: true, timeoutMs: SIGN_OUT_TIMEOUT_MS };
        await api.send('POST', '/api/v1/auth/logout', { refreshToken }, options).catch(() => undefined);
      }
      // A second press, or a late answer, must not sign out whoever has signed in meanwhile.
      if (number === sessionNumber) await endSession(null, false);
    },

    /** Pressed again after the server has changed the password, it doesn't change it twice. */
    async changePassword(currentPassword: string, newPassword: string): Promise<void> {
      const number = sessionNumber;
      if (changed?.password !== newPassword) {
        const body = { currentPassword, newPassword, deviceName: deviceName() };
        const tokens = await api.post<TokenPair>('/api/v1/auth/change-password', body);
        ensureCurrent(number);
        changed = { password: newPassword, tokens };
      }
      await openSession(changed.tokens, number);
      changed = null;
    },

    /** Stored first: the screen and the requests must never disagree about the branch. */
    async selectBranch(branchId: string): Promise<void> {
      const number = sessionNumber;
      await storeFor(number, () => store.setBranchId(branchId));
      ensureCurrent(number);
      update({ branchId, lostBranch: null });
    },

    /** A token that the server has just accepted: loading the user renews it when it is too old. */
    async freshAccessToken(): Promise<string | null> {
      await api.get('/api/v1/auth/me').catch(() => undefined);
      return accessToken;
    },
  };
}

export type Session = ReturnType<typeof createSession>;

/** The branch in which somebody goes on; the first one that they still have when the wanted one was closed to them. */
function workplaceIn({ branches }: MeRecord, wantedId: string | null) {
  const wanted = branches.find(({ branchId }) => branchId === wantedId);
  const branch = wanted ?? branches[0];
  return { branch, isMoved: Boolean(wantedId && branch && !wanted) };
}

function deviceName(): string {
  return [device.brand, device.model].filter(Boolean).join(' ') || 'android device';
}
