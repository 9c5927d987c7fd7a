/** Resolves when nothing more urgent is to be done; an Android app has all it needs at once. */
export async function whenIdle(): Promise<void> {}

/** An Android app has everything on the device already, and opens it when it is needed. */
export function inSpareTime(_tasks: readonly (() => Promise<unknown>)[]): () => void {
  return () => {};
}
