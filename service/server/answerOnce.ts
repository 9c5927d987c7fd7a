import type { FastifyReply, FastifyRequest } from 'fastify';
import { createHash } from 'node:crypto';

import { refuse } from './refuse';
import type { Service } from './service';

/** The answer of a write that may be sent again. */
export interface SavedAnswer {
  /** The user's id and the key of the request. */
  id: string;
  request: string;
  answer: unknown;
  savedAt: number;
}

const KEY = /^[A-Za-z0-9_-]{8,100}$/;
const REMEMBERED_MS = 24 * 60 * 60_000;

/** A device has made its own tries by then. */
const REPEATED_MS = 2 * 60_000;

const brief = new WeakSet<object>();

/** Marks a large answer to be kept only for the device's own repeats: the next press is another request. */
export function keptBriefly<Answer extends object>(answer: Answer): Answer {
  brief.add(answer);
  return answer;
}

/**
 * Does a keyed write only once: the same request under the same key gets the first answer again, also while the first
 * still runs. Only a success is remembered, so a corrected request may keep the key of a refused one. Each answer says
 * whether it was given before: to whoever has lost the first one, only this tells what became of the write.
 */
export function createAnswerOnce({ state, now }: Service) {
  const running = new Map<string, Pick<SavedAnswer, 'request'> & { answer: Promise<unknown> }>();
  /** The requests with their passwords, as far as this run of the service knows them. */
  const whole = new WeakMap<object, string>();

  return async function answerOnce(writer: string, reply: FastifyReply, answer: () => unknown) {
    const { request } = reply;
    const key = request.headers['idempotency-key'];
    reply.header('idempotent-replayed', 'false');
    if (key === undefined) return answer();
    if (typeof key !== 'string' || !KEY.test(key)) return refuse('idempotency.key_invalid');

    const id = `${writer} ${key}`;
    const asked = fingerprint(request);
    const askedWhole = fingerprint(request, { withPasswords: true });
    const first = running.get(id) ?? state.savedAnswers.get(id);
    if (first) {
      const isSame = first.request === asked && (whole.get(first) ?? askedWhole) === askedWhole;
      if (!isSame) return refuse('idempotency.key_reused');
      reply.header('idempotent-replayed', 'true');
      return first.answer;
    }

    const run = { request: asked, answer: (async () => answer())() };
    whole.set(run, askedWhole);
    running.set(id, run);
    try {
      const answered = await run.answer;
      whole.set(remember({ id, request: asked, answer: answered, savedAt: now() }), askedWhole);
      return answered;
    } finally {
      running.delete(id);
    }
  };

  function remember(answer: SavedAnswer): SavedAnswer {
    const old = state.savedAnswers.filter(
      (saved) => now() - saved.savedAt > (brief.has(saved.answer as object) ? REPEATED_MS : REMEMBERED_MS),
    );
    for (const saved of old) state.savedAnswers.remove(saved.id);
    return state.savedAnswers.put(answer);
  }
}

/** Passwords are left out of what is kept: a quick hash would give them away. */
function fingerprint({ method, url, body }: FastifyRequest, { withPasswords = false } = {}): string {
  const said = JSON.stringify([method, url, body], (name, value: unknown) =>
    !withPasswords && /password/i.test(name) ? undefined : value,
  );
  return createHash('sha256').update(said).digest('hex');
}
