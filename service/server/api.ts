import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';

import { DEFAULT_LANGUAGE, isLanguage, type Language } from '@/i18n/languages';

import { callerOf, checkSession, isAllowed, type Access, type Caller } from './access';
import { createAnswerOnce } from './answerOnce';
import { findById, type ById } from './byId';
import { checkTyped } from './checkTexts';
import { refuse } from './refuse';
import type { Service } from './service';
import type { Branch } from '../setup/branch';
import type { Permission } from '../staff/rights';
import type { Session } from '../staff/sessions';
import type { User } from '../staff/user';

interface OpenCall {
  /** What was sent as JSON; an empty object when nothing was. */
  body: unknown;
  params: Record<string, string>;
  query: Record<string, string | undefined>;
  reply: FastifyReply;
}

export interface Call extends OpenCall {
  user: User;
  session: Session;
  /** The branch that the request is about: the record's own, the one that it names, or the selected one. */
  branch: Branch;
  /** The id of the branch that the request is about; undefined where none was chosen. */
  branchId: string | undefined;
  /** The language in which the user reads. */
  language: Language;
  /** Whether the user holds a permission there; without a branch, in the whole business. */
  may: (permission: Permission) => boolean;
}

interface AddRoute {
  (path: string, who: 'anyone', answer: (call: OpenCall) => unknown): void;
  (path: string, who: Access, answer: (call: Call) => unknown): void;
  <Row extends { id: string }>(
    path: string,
    who: Access,
    found: ById<Row>,
    answer: (record: Row, call: Call) => unknown,
  ): void;
}

export type Api = Record<'get' | 'post' | 'put' | 'remove', AddRoute>;

/** Photos and workbooks come as Base64 inside a request. */
const MAX_REQUEST_BYTES = 12 * 1024 * 1024;

/** Nobody types more to find something. A search of pages would keep everybody waiting. */
const LONGEST_SEARCH = 100;

type Answer = (...given: unknown[]) => unknown;

/** Adds routes under "/api/v1". What `answer` gives is sent as it is; nothing makes an empty answer. */
export function createApi(app: FastifyInstance, service: Service): Api {
  const answerOnce = createAnswerOnce(service);

  const adder = (method: 'GET' | 'POST' | 'PUT' | 'DELETE') =>
    function addRoute(
      path: string,
      who: Access | 'anyone',
      ...rest: [Answer] | [ById<{ id: string }>, Answer]
    ) {
      const [answer, found] = rest.length === 1 ? rest : [rest[1], rest[0]];

      async function answerTo(request: FastifyRequest, reply: FastifyReply): Promise<unknown> {
        const { params, query } = request as { params: Record<string, string>; query: OpenCall['query'] };
        // A filter that is given twice comes as a list.
        if (Object.values(query).some((value) => typeof value === 'object')) refuse('http_error');
        query.search = query.search?.slice(0, LONGEST_SEARCH);
        checkTyped(request.body);
        const open: OpenCall = { body: request.body ?? {}, params, query, reply };
        if (who === 'anyone') return answerOnce('anyone', reply, () => answer(open));

        const caller = callerOf(service, request, who);
        if (!found && !isAllowed(service, caller.user, who, caller.selected?.id)) {
          refuse('auth.permission_denied');
        }
        const run = () => {
          if (!found) return answer(callOf(service, open, caller, caller.selected));
          const named = found.field ? (open.body as Record<string, unknown>)[found.field] : params.id;
          const { record, branch } = findById(service, caller, who, found, String(named));
          return answer(record, callOf(service, open, caller, branch));
        };
        // A request that is refused halfway leaves nothing behind.
        return answerOnce(caller.user.id, reply, () => service.attempt(run));
      }

      async function handle(request: FastifyRequest, reply: FastifyReply) {
        const answered = answerTo(request, reply);
        // Whatever a write changed is in the data file before its answer leaves, be it an empty one.
        const result = await (method === 'GET' ? answered : answered.finally(service.save));
        const etag = reply.getHeader('etag');
        if (etag && etag === request.headers['if-none-match']) return reply.code(304).send();
        return result === undefined ? reply.code(204).send() : result;
      }

      // Whoever isn't signed in is refused before the body is read.
      const ofSignedIn = {
        bodyLimit: MAX_REQUEST_BYTES,
        onRequest: async (request: FastifyRequest) => void checkSession(service, request),
      };
      app.route({ method, url: `/api/v1${path}`, ...(who !== 'anyone' && ofSignedIn), handler: handle });
    } as AddRoute;

  return { get: adder('GET'), post: adder('POST'), put: adder('PUT'), remove: adder('DELETE') };
}

function callOf(
  service: Service,
  open: OpenCall,
  { user, session }: Caller,
  branch: Branch | undefined,
): Call {
  const { body, params, query, reply } = open;
  const wanted = reply.request.headers['accept-language'];
  return {
    body,
    params,
    query,
    reply,
    user,
    session,
    // Only who asks for the branch needs one to be chosen.
    get branch() {
      return branch ?? refuse('branch.required');
    },
    branchId: branch?.id,
    language: isLanguage(wanted) ? wanted : DEFAULT_LANGUAGE,
    may: (permission) => isAllowed(service, user, permission, branch?.id),
  };
}
