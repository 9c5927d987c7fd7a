/**
 * Calls back once a field that is just being drawn has its size, unless the returned function is called
 * before. Use it in an effect to focus the field: Android refuses the focus to a field without a size, and
 * any later call is lost, since React Native takes the field for focused.
 */
export function whenDrawn(run: () => void): () => void {
  let frame = requestAnimationFrame(() => {
    frame = requestAnimationFrame(run);
  });
  return () => cancelAnimationFrame(frame);
}
