import { setClockBy } from '@/format/clock';
import { localizeError } from '@/i18n/localizeError';
import { getLanguage } from '@/i18n/translate';

import { ApiError, STILL_RUNNING, type ProblemDetails } from './ApiError';
import { createWriteKeys } from './createWriteKeys';
import { noteRepetition } from './sentAgain';
import { newId } from '../platform/newId';

export interface RequestOptions {
  method?: string;
  /** Sent as JSON. */
  body?: unknown;
  /** Send the access token and the branch; true unless said otherwise. */
  auth?: boolean;
  /** Names the write, so that it can be repeated without being done twice; one that has no name gets its own. */
  idempotencyKey?: string;
  /** A write that changes nothing, or nothing that harms when it happens twice. It needs a new answer each time. */
  asks?: boolean;
  etag?: string;
  /** Give the body's text instead of parsed JSON. */
  raw?: boolean;
  timeoutMs?: number;
  /** Repeat the call like a read although it has no idempotency key. */
  retry?: boolean;
}

type CallOptions = Omit<RequestOptions, 'method' | 'body'>;

export interface ApiClientSettings {
  getBaseUrl: () => string;
  getAccessToken: () => string | null;
  getBranchId: () => string | null;
  /** Names the session. A call of an earlier one isn't repeated: it would go out in the next user's name. */
  getSession?: () => unknown;
  /** Renews the tokens; false when the session can't be renewed. */
  refreshSession: () => Promise<boolean>;
  onSessionExpired?: () => void;
  onReachable?: (reachable: boolean) => void;
  /** Called with the code of each refusal for want of a right. */
  onRefused?: (code: string | undefined) => void;
  fetchImpl?: typeof fetch;
  /** Limit of one attempt, in milliseconds. */
  timeoutMs?: number;
  retryDelaysMs?: readonly number[];
}

export interface ApiClient {
  /** Parsed JSON, null for an empty or unchanged answer, or the text when `raw`; fails with an `ApiError`. */
  request<T>(path: string, options?: RequestOptions): Promise<T>;
  get<T>(path: string, options?: CallOptions): Promise<T>;
  /** A write whose answer is needed: fails with `no_result` when the server has done it, but says nothing of it. */
  post<T>(path: string, body?: unknown, options?: CallOptions): Promise<T>;
  put<T>(path: string, body?: unknown, options?: CallOptions): Promise<T>;
  /** A write of which it only counts that it is done. Servers may answer it with nothing. */
  send(method: 'POST' | 'PUT' | 'DELETE', path: string, body?: unknown, options?: CallOptions): Promise<true>;
}

/** An answer whose body has arrived whole. */
interface Answer {
  status: number;
  text: string;
  correlationId: string | null;
}

const OWN_TEXTS = {
  network_error: "Can't reach the server. Check your connection and try again.",
  timeout: 'The server took too long to respond. Try again.',
  server_error: 'Something went wrong on the server. Try again.',
  no_result: 'This may already be done. Open it again to see before you repeat it.',
};

/** Limit of one attempt, in milliseconds. */
const REQUEST_TIMEOUT_MS = 15_000;

const GATEWAY_TROUBLE = [502, 503, 504];

/** The app's way to the server: headers, time-outs, safe repeats, one token refresh, one kind of error. */
export function createApiClient({
  getBaseUrl,
  getAccessToken,
  getBranchId,
  getSession,
  refreshSession,
  onSessionExpired,
  onReachable,
  onRefused,
  fetchImpl = fetch,
  timeoutMs: defaultTimeoutMs = REQUEST_TIMEOUT_MS,
  retryDelaysMs = [500, 1500],
}: ApiClientSettings): ApiClient {
  const writeKeys = createWriteKeys();
  let pendingRefresh: Promise<boolean> | null = null;

  /** Calls that meet a 401 together share one refresh. */
  function sharedRefresh(): Promise<boolean> {
    pendingRefresh ??= refreshSession().finally(() => {
      pendingRefresh = null;
    });
    return pendingRefresh;
  }

  function keyOf(path: string, body: string | undefined, options: RequestOptions): string | undefined {
    const { method = 'GET', idempotencyKey: key, asks, retry } = options;
    if (method === 'GET' || asks || retry) return key;
    const said = JSON.stringify([getSession?.(), getBranchId()]) + (body ?? '');
    return writeKeys.begin({ method, path, said, key });
  }

  function headersFor({ body, auth = true, etag, idempotencyKey }: RequestOptions, correlationId: string) {
    const accessToken = auth && getAccessToken();
    const branchId = auth && getBranchId();
    return {
      Accept: 'application/json',
      // Some texts are the server's own.
      'Accept-Language': getLanguage(),
      // Android would keep the answers as plain text, also after signing out.
      'Cache-Control': 'no-store',
      'X-Correlation-Id': correlationId,
      ...(body !== undefined && { 'Content-Type': 'application/json' }),
      ...(accessToken && { Authorization: `Bearer ${accessToken}` }),
      ...(branchId && { 'X-Branch-Id': branchId }),
      ...(etag !== undefined && { 'If-None-Match': `"${etag}"` }),
      ...(idempotencyKey && { 'Idempotency-Key': idempotencyKey }),
    };
  }

  /** The time limit covers the body too: a connection that stalls half-way must not hold up a save. */
  async function attempt(path: string, body: string | undefined, options: RequestOptions): Promise<Answer> {
    const correlationId = newId();
    const abort = new AbortController();
    const sentAt = Date.now();
    const timer = setTimeout(() => abort.abort(), options.timeoutMs ?? defaultTimeoutMs);
    try {
      const response = await fetchImpl(getBaseUrl() + path, {
        method: options.method ?? 'GET',
        headers: headersFor(options, correlationId),
        body,
        signal: abort.signal,
      });
      setClockBy(response.headers.get('Date'), sentAt);
      const text = await response.text();
      noteRepetition(options.idempotencyKey, response.headers.get('Idempotent-Replayed'));
      return { status: response.status, text, correlationId: response.headers.get('X-Correlation-Id') };
    } catch {
      throw ownError(abort.signal.aborted ? 'timeout' : 'network_error', correlationId);
    } finally {
      clearTimeout(timer);
    }
  }

  async function request<T>(path: string, options: RequestOptions = {}): Promise<T> {
    const { method = 'GET', auth = true, retry = false } = options;
    const body = options.body === undefined ? undefined : JSON.stringify(options.body);
    const key = keyOf(path, body, options);
    const waits = method === 'GET' || key || retry ? [...retryDelaysMs] : [];
    const session = getSession?.();
    const mayRepeat = () => getSession?.() === session;
    let hasRefreshed = false;

    for (;;) {
      let answer: Answer;
      try {
        answer = await attempt(path, body, { ...options, idempotencyKey: key });
      } catch (error) {
        const wait = mayRepeat() ? waits.shift() : undefined;
        if (wait === undefined) {
          onReachable?.(false);
          throw error;
        }
        await pause(wait);
        continue;
      }
      onReachable?.(true);

      if (answer.status === 401 && auth && !hasRefreshed && mayRepeat()) {
        hasRefreshed = true;
        if (await sharedRefresh()) continue;
        onSessionExpired?.();
        throw errorFrom(answer);
      }
      const wait = isPassing(answer) && mayRepeat() ? waits.shift() : undefined;
      if (wait === undefined) {
        if (key && answer.status < 500 && !isPassing(answer)) writeKeys.answered(key);
        if (answer.status === 403) onRefused?.(problemIn(answer.text).code);
        return resultOf(answer, options.raw) as T;
      }
      await pause(wait);
    }
  }

  async function requestResult<T>(path: string, options: RequestOptions): Promise<T> {
    const result = await request<T | null>(path, options);
    if (result === null && !options.asks) throw ownError('no_result', null);
    return result as T;
  }

  return {
    request,
    get: (path, options) => request(path, { ...options, method: 'GET' }),
    post: (path, body, options) => requestResult(path, { ...options, method: 'POST', body }),
    put: (path, body, options) => requestResult(path, { ...options, method: 'PUT', body }),
    send: async (method, path, body, options) => {
      await request(path, { ...options, method, body });
      return true;
    },
  };
}

function pause(ms: number): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, ms));
}

/**
 * Whether the same call can succeed in a moment: the server, or the first try of the same write, needs a little
 * longer.
 */
function isPassing({ status, text }: Answer): boolean {
  return GATEWAY_TROUBLE.includes(status) || (status === 409 && problemIn(text).code === STILL_RUNNING);
}

function resultOf(answer: Answer, raw = false): unknown {
  const { status, text } = answer;
  if (status === 304 || status === 204) return null;
  if (status < 200 || status > 299) throw errorFrom(answer);
  if (raw) return text;
  if (text === '') return null;
  try {
    return JSON.parse(text);
  } catch {
    // Some network on the way has answered, as a guest Wi-Fi does with its own page.
    throw ownError('network_error', answer.correlationId);
  }
}

/** Says that no answer of the server has come, or none that tells anything. */
function ownError(code: 'timeout' | 'network_error' | 'no_result', correlationId: string | null): ApiError {
  const detail = OWN_TEXTS[code];
  return new ApiError({ code, detail, message: localizeError(code, detail), correlationId });
}

function errorFrom({ status, text, correlationId }: Answer): ApiError {
  const problem = problemIn(text);
  const isServerFault = status >= 500;
  const code = problem.code ?? (isServerFault ? 'server_error' : 'http_error');
  const detail =
    problem.detail ??
    problem.title ??
    (isServerFault ? OWN_TEXTS.server_error : `Request failed (${status}).`);
  return new ApiError({
    status,
    code,
    detail,
    message: localizeError(code, detail, problem.values),
    errors: problem.errors,
    correlationId: problem.correlationId ?? correlationId,
    problem,
  });
}

function problemIn(text: string): ProblemDetails {
  try {
    const body: unknown = JSON.parse(text);
    return typeof body === 'object' && body !== null && !Array.isArray(body) ? (body as ProblemDetails) : {};
  } catch {
    return {};
  }
}
