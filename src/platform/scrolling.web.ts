/**
 * In a browser every scroll counts as a drag, also the one that brings the field into view in which somebody
 * has begun to type.
 */
export const keyboardDismissMode = 'none';

/** Calls back when scrolling comes to rest, until the answered function is called. */
export function onScrollEnd(scrollable: unknown, onEnd: () => void): () => void {
  if (!(scrollable instanceof HTMLElement)) return () => {};
  scrollable.addEventListener('scrollend', onEnd);
  return () => scrollable.removeEventListener('scrollend', onEnd);
}
