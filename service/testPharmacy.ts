import { localizeError } from '@/i18n/localizeError';
import { setCurrentLanguage } from '@/i18n/translate';
import type { HubEvent } from '@/live/useNotifications';
import type { TokenPair } from '@/session/tokens';

import { createService, type ServiceOptions } from './createService';
import { createDemoPharmacy } from './demo/demoPharmacy';
import { DEMO_PASSWORD } from './demo/people';
import type { Readings } from './readings/readings';
import type { Rows } from './records/state';

type Method = 'GET' | 'POST' | 'PUT' | 'DELETE';

interface Question {
  /** The username of who asks; signed in at the first question. */
  as?: string;
  branch?: string;
  body?: object;
  headers?: Record<string, string>;
}

const START = Date.parse('2026-03-10T09:00:00Z');

let beginning: Promise<Rows> | undefined;

/** The app knows the sentence of a refusal, and says it in Hindi too. */
function expectHindi({ code, detail }: { code: string; detail: string }): void {
  // Forms check what they send, and say in their own words what is wrong with it.
  if (code === 'validation_failed') return;
  setCurrentLanguage('hi');
  const said = localizeError(code, detail);
  setCurrentLanguage('en');
  expect(said).toMatch(/[ऀ-ॿ]/);
}

/** A demo pharmacy for tests, without a network, a file or a real clock. */
export async function openTestPharmacy(options: ServiceOptions = {}) {
  const clock = { now: START };
  const mails: string[] = [];
  const accessTokens = new Map<string, string>();
  const { app, api, service } = await createService({
    now: () => clock.now,
    sendMail: (_to, text) => mails.push(text),
    // Records are never changed in place, so all tests of a file can begin with the same ones.
    begin: () => (beginning ??= createDemoPharmacy(START)),
    dev: true,
    ...options,
  });

  const told: HubEvent[] = [];
  service.hub.tell = (event) => told.push(event);

  async function ask(method: Method, path: string, { as, branch, body, headers }: Question = {}) {
    if (as && !accessTokens.has(as)) accessTokens.set(as, (await signIn(as)).accessToken);
    const answer = await app.inject({
      method,
      url: `/api/v1${path}`,
      payload: body,
      headers: {
        ...(as && { authorization: `Bearer ${accessTokens.get(as)}` }),
        ...(branch && { 'x-branch-id': branch }),
        ...headers,
      },
    });
    const isJson = String(answer.headers['content-type']).includes('json');
    const answered = isJson ? answer.json() : answer.body;
    if (answer.statusCode >= 400 && isJson) expectHindi(answered);
    return { status: answer.statusCode, headers: answer.headers, body: answered };
  }

  async function signIn(username: string, password = DEMO_PASSWORD): Promise<TokenPair> {
    const body = { username, password, deviceName: 'Counter phone' };
    return (await ask('POST', '/auth/login', { body })).body;
  }

  /** Says what the service is to read in the next photo, or hear in the next recording. */
  async function putReading(kind: keyof Readings, text: string): Promise<void> {
    await app.inject({ method: 'POST', url: '/dev/readings', payload: { kind, text } });
  }

  return {
    api,
    ask,
    clock,
    mails,
    putReading,
    service,
    signIn,
    state: service.state,
    told,
    close: () => app.close(),
  };
}
