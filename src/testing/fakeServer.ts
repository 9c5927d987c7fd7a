import { withoutNulls } from '@/api/withoutNulls';
import type { MeRecord } from '@/session/access';

interface FakeRequest {
  method: string;
  /** With its query. */
  path: string;
  headers: Record<string, string>;
  body: unknown;
}

/** Refuses a request: `throw refusal(409, { code: 'sales.total_changed' })`. */
export function refusal(status: number, problem: Record<string, unknown> = {}): Response {
  return new Response(JSON.stringify(problem), { status });
}

type Answer = (request: FakeRequest) => unknown;

/** Answers by method and path, as in `{ 'GET /api/v1/products': () => [] }`; a path may leave out its query. */
export type Answers = Record<string, Answer>;

export const CASHIER: MeRecord = {
  id: 'user-1',
  username: 'asha',
  displayName: 'Asha Nair',
  mustChangePassword: false,
  orgWidePermissions: [],
  branches: [
    {
      branchId: 'branch-1',
      name: 'Main shop',
      code: 'MAIN',
      permissions: ['sales.view', 'sales.create', 'catalog.view', 'inventory.view', 'customers.view'],
      maxDiscountPercent: 10,
    },
  ],
};

/** The cashier with further rights in the branch. */
export function cashierWith(...permissions: string[]): MeRecord {
  const branches = CASHIER.branches.map((branch) => ({
    ...branch,
    permissions: [...branch.permissions, ...permissions],
  }));
  return { ...CASHIER, branches };
}

const TOKENS = { accessToken: 'access', refreshToken: 'refresh' };

/**
 * A server for tests: the session works out of the box, the rest is what the test says. What is null it leaves out, as
 * some servers do.
 */
export function fakeServer(answers: Answers = {}, user: MeRecord = CASHIER) {
  const requests: FakeRequest[] = [];
  const all: Answers = {
    'POST /api/v1/auth/login': () => TOKENS,
    'POST /api/v1/auth/refresh': () => TOKENS,
    'POST /api/v1/auth/logout': () => null,
    'GET /api/v1/auth/me': () => user,
    'GET /api/v1/notifications/unread-count': () => ({ count: 0 }),
    ...answers,
  };

  const fetchImpl = (async (url: string, init: RequestInit) => {
    const { pathname, search } = new URL(url);
    const request: FakeRequest = {
      method: init.method ?? 'GET',
      path: pathname + search,
      headers: init.headers as Record<string, string>,
      body: typeof init.body === 'string' ? JSON.parse(init.body) : undefined,
    };
    requests.push(request);
    const answer = all[`${request.method} ${request.path}`] ?? all[`${request.method} ${pathname}`];
    if (!answer) return refusal(404, { code: 'not_found', detail: 'Not found.' });
    try {
      const body = await answer(request);
      return new Response(body === null || body === undefined ? '' : JSON.stringify(withoutNulls(body)));
    } catch (refused) {
      if (refused instanceof Response) return refused;
      throw refused;
    }
  }) as typeof fetch;

  return {
    fetchImpl,
    requests,
    /** The requests that went to a path, as in `sent('POST /api/v1/products')`. */
    sent: (call: string) => requests.filter(({ method, path }) => `${method} ${path}`.startsWith(call)),
  };
}

export type FakeServer = ReturnType<typeof fakeServer>;
