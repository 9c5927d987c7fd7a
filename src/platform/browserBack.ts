/** Does nothing on Android, whose own back button already goes through the screens. */
export function onBrowserBack(_stepBack: () => boolean): () => void {
  return () => {};
}
