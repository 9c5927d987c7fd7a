/** An Android app has everything on the device already, and opens it when it is needed. */
export function inSpareTime(_tasks: readonly (() => Promise<unknown>)[]): () => void {
  return () => {};
}
