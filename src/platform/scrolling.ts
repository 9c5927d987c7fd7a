/** Dragging the content puts the keyboard away. */
export const keyboardDismissMode = 'on-drag';

/** Lists report the end of a drag or fling themselves. */
export function onScrollEnd(_scrollable: unknown, _onEnd: () => void): () => void {
  return () => {};
}
