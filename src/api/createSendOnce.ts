import { ApiError } from './ApiError';
import { newId } from './newId';

/**
 * Sends a record under a key of its own; sent again after a lost answer it is not made twice. `subject` parts records
 * that say the same.
 */
export type SendOnce = <Body, Answer>(
  subject: string,
  body: Body,
  send: (body: Body, idempotencyKey: string) => Promise<Answer>,
) => Promise<Answer>;

/** For several records that are made one after another, each of them once; a single one has `useSavedOnce`. */
export function createSendOnce(): SendOnce {
  const unanswered = new Map<string, string>();
  return async (subject, body, send) => {
    const sent = JSON.stringify([subject, body]);
    const key = unanswered.get(sent) ?? newId();
    unanswered.set(sent, key);
    try {
      const answer = await send(body, key);
      unanswered.delete(sent);
      return answer;
    } catch (error) {
      const isRefused = error instanceof ApiError && error.status >= 400 && error.status < 500;
      if (isRefused) unanswered.delete(sent);
      throw error;
    }
  };
}
