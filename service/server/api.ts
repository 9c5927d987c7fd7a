import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';

import { createAnswerOnce } from './answerOnce';
import { bearerToken } from './bearerToken';
import { refuse } from './refuse';
import type { Service } from './service';
import type { Branch } from '../setup/branch';
import type { Permission } from '../staff/permissions';
import { branchesOf, permissionsAt } from '../staff/rights';
import { sessionOf } from '../staff/sessions';
import type { Session } from '../staff/sessions';
import type { User } from '../staff/user';

/**
 * Who may call a route: anyone; whoever is signed in, also with a temporary password (`ownAccount`)
 * or only with one of their own (`signedIn`); or who holds a permission in the branch that it is about.
 */
type Access = 'anyone' | 'ownAccount' | 'signedIn' | Permission;

interface OpenCall {
  body: unknown;
  params: Record<string, string>;
  query: Record<string, string | undefined>;
  reply: FastifyReply;
}

interface Caller {
  user: User;
  session: Session;
  branch?: Branch;
}

type Call<Who extends Access> = Who extends 'anyone' ? OpenCall : OpenCall & Caller;

type AddRoute = <Who extends Access>(path: string, who: Who, answer: (call: Call<Who>) => unknown) => void;

export interface Api {
  get: AddRoute;
  post: AddRoute;
}

/** Adds routes under "/api/v1". What `answer` gives is sent as it is; nothing makes an empty answer. */
export function createApi(app: FastifyInstance, service: Service): Api {
  const answerOnce = createAnswerOnce(service);

  const adder =
    (method: 'GET' | 'POST'): AddRoute =>
    (path, who, answer) => {
      async function handle(request: FastifyRequest, reply: FastifyReply) {
        const { body, params, query } = request;
        const caller = who === 'anyone' ? undefined : callerOf(service, request, who);
        const run = () => answer({ body, params, query, reply, ...caller } as Call<typeof who>);
        const result = await (caller ? answerOnce(caller.user, request, run) : run());

        const etag = reply.getHeader('etag');
        if (etag && etag === request.headers['if-none-match']) return reply.code(304).send();
        return result === undefined ? reply.code(204).send() : result;
      }

      app.route({
        method,
        url: `/api/v1${path}`,
        // Whatever a write changed is in the data file before its answer leaves.
        handler: method === 'GET' ? handle : (request, reply) => handle(request, reply).finally(service.save),
      });
    };

  return { get: adder('GET'), post: adder('POST') };
}

function callerOf(service: Service, request: FastifyRequest, who: Exclude<Access, 'anyone'>): Caller {
  const { state } = service;
  const session = sessionOf(service, bearerToken(request)) ?? refuse('auth.unauthenticated');
  const user = state.users.get(session.userId) ?? refuse('auth.unauthenticated');
  if (who === 'ownAccount') return { user, session };
  if (user.mustChangePassword) refuse('auth.password_change_required');

  const branch = branchOf(service, request, user);
  const isAllowed = who === 'signedIn' || permissionsAt(state, user, branch?.id).includes(who);
  return isAllowed ? { user, session, branch } : refuse('auth.permission_denied');
}

/** The branch that a request is about: the one that it names itself, else the one selected in the app. */
function branchOf({ state }: Service, request: FastifyRequest, user: User): Branch | undefined {
  const named = [request.body, request.query].map(
    (part) => (part as { branchId?: unknown } | null)?.branchId,
  );
  const id = named.find(Boolean) ?? request.headers['x-branch-id'];
  if (!id) return undefined;
  if (!state.branches.get(String(id))) refuse('auth.branch_header_invalid');
  return branchesOf(state, user).find((branch) => branch.id === id) ?? refuse('auth.branch_unavailable');
}
