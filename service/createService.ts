import fastify, { type FastifyError, type FastifyInstance } from 'fastify';
import { randomUUID } from 'node:crypto';
import { dirname, join } from 'node:path';
import { finished } from 'node:stream/promises';

import { createDemoPharmacy } from './demo/demoPharmacy';
import { noReadings } from './readings/readings';
import { openStore } from './records/openStore';
import type { Rows } from './records/state';
import { createApi, type Api } from './server/api';
import { addDevTools } from './server/devTools';
import { createHub } from './server/hub';
import { privacyPage } from './server/privacyPage';
import { asRefusal, refuse } from './server/refuse';
import { sendWebApp } from './server/sendWebApp';
import type { Service } from './server/service';
import { sessionOf } from './staff/sessions';
import { subjects } from './subjects';

export interface ServiceOptions {
  /** Keeps the pharmacy over a restart; without it, it lives as long as the service. */
  file?: string;
  /** Begins with a new demo pharmacy, whatever the file holds. */
  fresh?: boolean;
  /** The records of a new pharmacy; without it, those of the demo. */
  begin?: () => Promise<Rows>;
  /** Allows bad days and live events on request. */
  dev?: boolean;
  /** The built browser app. */
  webFolder?: string;
  accessTokenMs?: number;
  /** For the archives of old years; by default beside the file. */
  archiveFolder?: string;
  now?: () => number;
  sendMail?: (to: string, text: string) => void;
}

const ACCESS_TOKEN_MS = 15 * 60_000;

/** Whoever isn't signed in has little to say, wherever it is sent. */
const MAX_OPEN_BYTES = 16 * 1024;

/**
 * How long a request that was refused as too large may go on arriving: a slow connection needs its time, but nobody
 * sends for ever.
 */
const LONGEST_UPLOAD_MS = 2 * 60_000;

/** The pharmacy server, ready to listen or to be asked with `app.inject`. */
export async function createService(
  options: ServiceOptions = {},
): Promise<{ app: FastifyInstance; api: Api; service: Service }> {
  const { file, fresh, dev, webFolder, accessTokenMs = ACCESS_TOKEN_MS, now = Date.now } = options;
  const begin = options.begin ?? (() => createDemoPharmacy(now()));
  const sendMail = options.sendMail ?? ((to, text) => console.log(`Mail to ${to}: ${text}`));
  const archiveFolder = options.archiveFolder ?? (file && join(dirname(file), 'archives'));
  const { close, ...store } = await openStore(begin, { file, fresh });

  const app = fastify({
    forceCloseConnections: true,
    bodyLimit: MAX_OPEN_BYTES,
    requestIdHeader: 'x-correlation-id',
    genReqId: () => randomUUID(),
  });
  const hub = createHub(app.server, (accessToken) => sessionOf(service, accessToken)?.id);
  const service: Service = {
    ...store,
    now,
    hub,
    readings: noReadings(),
    sendMail,
    accessTokenMs,
    archiveFolder,
  };

  app.addHook('onRequest', async (request, reply) => {
    reply.headers({
      'x-correlation-id': request.id,
      date: new Date(now()).toUTCString(),
      // What a browser keeps can be read by whoever uses it next.
      'cache-control': 'no-store',
    });
  });
  app.addHook('preClose', async () => hub.close());
  app.addHook('onClose', async () => close());
  app.setErrorHandler(async (error: FastifyError, request, reply) => {
    const { status, problem } = asRefusal(error, request.body);
    if (status === 413) {
      // A phone hears an answer only when it has sent everything; whoever has left needs none.
      const signal = AbortSignal.timeout(LONGEST_UPLOAD_MS);
      await finished(request.raw.resume(), { signal }).catch(() => undefined);
    }
    return reply.code(status).send({ ...problem, correlationId: request.id });
  });
  if (dev) addDevTools(app, service);

  const api = createApi(app, service);
  for (const addRoutes of subjects) addRoutes(api, service);

  app.get('/privacy', (_request, reply) => reply.type('text/html; charset=utf-8').send(privacyPage()));

  app.setNotFoundHandler((request, reply) => {
    const isPage = request.method === 'GET' && !/^\/(api|hubs|dev)\//.test(request.url);
    return webFolder && isPage ? sendWebApp(reply, webFolder, request.url) : refuse('not_found');
  });
  return { app, api, service };
}
