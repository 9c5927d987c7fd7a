/**
 * For the focus of what is just being drawn, in an effect: calls back once it has its size, unless the answered function
 * is called before. Android refuses the focus to a field without a size, and any later call is lost: React Native takes
 * the field for focused.
 */
export function whenDrawn(run: () => void): () => void {
  let frame = requestAnimationFrame(() => {
    frame = requestAnimationFrame(run);
  });
  return () => cancelAnimationFrame(frame);
}
