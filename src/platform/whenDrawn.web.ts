/** Calls back at once: a browser lays out whatever is asked for. */
export function whenDrawn(run: () => void): () => void {
  run();
  return () => {};
}
