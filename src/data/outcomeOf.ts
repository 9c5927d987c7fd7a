type Outcome<T> = { result: T; failure: null } | { result: undefined; failure: Error };

/**
 * What came of something that can fail. Hooks and components ask for it this way, because the React Compiler can't
 * memoise most of what stands around a `try`.
 */
export async function outcomeOf<T>(work: () => Promise<T>): Promise<Outcome<T>> {
  try {
    return { result: await work(), failure: null };
  } catch (error) {
    return { result: undefined, failure: error as Error };
  }
}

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
