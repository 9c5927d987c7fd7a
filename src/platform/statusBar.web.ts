/** A browser tab has no status bar. */
export function lightStatusBar(): () => void {
  return () => {};
}
