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
