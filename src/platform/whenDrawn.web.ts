/** A browser lays out whatever is asked for at once. */
export function whenDrawn(run: () => void): () => void {
  run();
  return () => {};
}
