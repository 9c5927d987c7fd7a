/** An app isn't closed by a slip of the finger, and Android asks nobody. */
export function askBeforeClosing(): () => void {
  return () => {};
}
