import type { FastifyRequest } from 'fastify';
import { createHash } from 'node:crypto';

import { refuse } from './refuse';
import type { Service } from './service';
import type { User } from '../staff/user';

/** The answer of a write that may be sent again. */
export interface SavedAnswer {
  /** The user's id and the key or, for an edit without one, its address. */
  id: string;
  request: string;
  answer: unknown;
  savedAt: number;
}

const KEY = /^[A-Za-z0-9_-]{8,100}$/;
const REMEMBERED_MS = 24 * 60 * 60_000;

/**
 * Does a keyed write only once: the same request under the same key gets the first answer again.
 * Only a success is remembered, so a corrected request may keep the key of a refused one.
 */
export function createAnswerOnce({ state, now }: Service) {
  const running = new Set<string>();

  return async function answerOnce(user: User, request: FastifyRequest, answer: () => unknown) {
    const key = request.headers['idempotency-key'];
    if (key === undefined) return isEdit(request) ? editOnce(user, request, answer) : answer();
    if (typeof key !== 'string' || !KEY.test(key)) return refuse('idempotency.key_invalid');

    const id = `${user.id} ${key}`;
    const asked = fingerprint(request);
    if (running.has(id)) return refuse('idempotency.in_progress');
    const saved = state.savedAnswers.get(id);
    if (saved) return saved.request === asked ? saved.answer : refuse('idempotency.key_reused');

    running.add(id);
    try {
      return remember(id, asked, await answer());
    } finally {
      running.delete(id);
    }
  };

  /** An edit whose answer got lost is sent again, and would take its own change for somebody else's. */
  async function editOnce(user: User, request: FastifyRequest, answer: () => unknown) {
    const id = `${user.id} ${request.url}`;
    const asked = fingerprint(request);
    const last = state.savedAnswers.get(id);
    return last?.request === asked ? last.answer : remember(id, asked, await answer());
  }

  function remember(id: string, request: string, answer: unknown): unknown {
    const old = state.savedAnswers.filter(({ savedAt }) => now() - savedAt > REMEMBERED_MS);
    for (const saved of old) state.savedAnswers.remove(saved.id);
    state.savedAnswers.put({ id, request, answer, savedAt: now() });
    return answer;
  }
}

/** It names the version that it changes, which is there only once. */
function isEdit({ body }: FastifyRequest): boolean {
  return typeof (body as { version?: unknown } | null | undefined)?.version === 'number';
}

function fingerprint({ method, url, body }: FastifyRequest): string {
  return createHash('sha256')
    .update(JSON.stringify([method, url, body]))
    .digest('hex');
}
