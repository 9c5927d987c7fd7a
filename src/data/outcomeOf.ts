type Outcome<T> = { result: T; failure: null } | { result: undefined; failure: Error };

/**
 * Waits for something that can fail, and gives its result or its failure. Hooks and components use it in
 * place of `try`, around which the React Compiler can't memoise most of the code.
 */
export async function outcomeOf<T>(work: () => Promise<T>): Promise<Outcome<T>> {
  try {
    return { result: await work(), failure: null };
  } catch (error) {
    return { result: undefined, failure: error as Error };
  }
}

/**
 * Sends what only has to be done, by whomever: after a failure `find` looks whether the record shows by now that it was.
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
