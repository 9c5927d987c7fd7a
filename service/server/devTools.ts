import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';
import { setTimeout as wait } from 'node:timers/promises';

import type { HubEvent } from '@/live/useNotifications';

import { Refusal, type ErrorCode } from './refuse';
import type { Service } from './service';
import { announce } from '../notifications/announce';
import type { Readings } from '../readings/readings';

/** A bad moment for requests whose "METHOD /path?query" contains `match`. */
interface Fault {
  match: string;
  /** How many requests it meets; without it, all until the faults are removed. */
  times?: number;
  delayMs?: number;
  /** Cuts the connection before the request is read, or only when the work is done and the answer is due. */
  drop?: 'request' | 'answer';
  status?: number;
  code?: ErrorCode;
}

const LOCAL_PAGE = /^http:\/\/(localhost|127\.0\.0\.1)(:\d+)?$/;

/**
 * Adds routes for developers and tests: they make the service fail on request, and send live events. The app
 * may then come from another port.
 */
export function addDevTools(app: FastifyInstance, service: Service): void {
  let faults: Fault[] = [];
  const unanswered = new WeakSet<FastifyRequest>();

  app.post('/dev/faults', async (request, reply) => {
    faults.push(request.body as Fault);
    return reply.code(204).send();
  });

  app.delete('/dev/faults', async (_request, reply) => {
    faults = [];
    return reply.code(204).send();
  });

  app.post('/dev/notify', async (request, reply) => {
    announce(service, request.body as HubEvent);
    await service.save();
    return reply.code(204).send();
  });

  app.post('/dev/readings', async (request, reply) => {
    const { kind, text } = request.body as { kind: keyof Readings; text: string };
    service.readings[kind].push(text);
    return reply.code(204).send();
  });

  app.addHook('onRequest', async (request, reply) => {
    if (LOCAL_PAGE.test(request.headers.origin ?? '')) allowPage(request, reply);
    if (request.method === 'OPTIONS') return reply.code(204).send();

    const fault = nextFault(request);
    if (fault?.delayMs) await wait(fault.delayMs);
    if (fault?.drop === 'answer') unanswered.add(request);
    if (fault?.drop === 'request') {
      request.raw.socket.destroy();
      return reply.hijack();
    }
    if (fault?.status) {
      return reply.code(fault.status).send(new Refusal(fault.code ?? 'internal_error').problem);
    }
  });

  app.addHook('onSend', async (request) => {
    if (unanswered.has(request)) request.raw.socket.destroy();
  });

  function nextFault({ method, url }: FastifyRequest): Fault | undefined {
    const isMet = ({ match, times = 1 }: Fault) => times > 0 && `${method} ${url}`.includes(match);
    const fault = url.startsWith('/dev/') ? undefined : faults.find(isMet);
    if (fault?.times) fault.times -= 1;
    return fault;
  }
}

function allowPage({ headers }: FastifyRequest, reply: FastifyReply): void {
  reply.headers({
    'access-control-allow-origin': headers.origin,
    'access-control-allow-methods': 'GET, POST, PUT, DELETE',
    'access-control-allow-headers': headers['access-control-request-headers'] ?? '',
    'access-control-expose-headers': 'X-Correlation-Id, ETag, Idempotent-Replayed',
    'access-control-max-age': '600',
    vary: 'Origin',
  });
}
