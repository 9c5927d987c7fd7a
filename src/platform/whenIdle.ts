/**
 * Resolves when nothing more urgent is to be done. At once on Android, where the app has all that it needs.
 */
export async function whenIdle(): Promise<void> {}

/** Does nothing on Android, where everything is on the device already and is opened when it is needed. */
export function inSpareTime(_tasks: readonly (() => Promise<unknown>)[]): () => void {
  return () => {};
}
