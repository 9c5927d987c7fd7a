/** Does nothing in a browser, whose tabs have no status bar. */
export function lightStatusBar(): () => void {
  return () => {};
}
