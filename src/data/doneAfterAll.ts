import { outcomeOf } from './outcomeOf';

/**
 * What an action answers, also when that got lost on the way: after a failure, `find` looks whether the record shows
 * by now that it was done.
 */
export async function doneAfterAll<Answer>(
  send: () => Promise<Answer>,
  find: (failure: Error) => Promise<Answer | false | undefined>,
): Promise<Answer> {
  const { result, failure } = await outcomeOf(send);
  if (!failure) return result;
  const { result: found } = await outcomeOf(() => find(failure));
  if (!found) throw failure;
  return found;
}
