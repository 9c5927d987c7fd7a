import type { Animated, NativeScrollEvent, NativeSyntheticEvent } from 'react-native';

import { REACHED_BY_TAB } from './dialog.web';

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;

/**
 * Scrolling never closes a browser's keyboard: there every scroll counts as a drag, also the one that brings
 * the field into view in which somebody has begun to type.
 */
export const keyboardDismissMode = 'none';

/**
 * An `onScroll` under which a value follows the offset. In a browser each new value draws something, so the
 * value stops where nothing changes any more.
 */
export function followScroll(
  value: Animated.Value,
  until: () => number,
  onScroll: (event: ScrollEvent) => void,
): (event: ScrollEvent) => void {
  let last: number | undefined;
  return (event) => {
    const offset = Math.min(event.nativeEvent.contentOffset.y, until());
    if (offset !== last) value.setValue(offset);
    last = offset;
    onScroll(event);
  };
}

/** Calls back when scrolling comes to rest, until the returned function is called. */
export function onScrollEnd(scrollable: unknown, onEnd: () => void): () => void {
  if (!(scrollable instanceof HTMLElement)) return () => {};
  scrollable.addEventListener('scrollend', onEnd);
  return () => scrollable.removeEventListener('scrollend', onEnd);
}

/** Lets the keyboard reach a scroll view that holds nothing to focus, so that it can be scrolled. */
export function reachByKeyboard(scrollable: unknown): void {
  if (!(scrollable instanceof HTMLElement)) return;
  const hasControls = scrollable.querySelector(REACHED_BY_TAB) !== null;
  if (!hasControls && scrollable.scrollHeight > scrollable.clientHeight) scrollable.tabIndex = 0;
  else scrollable.removeAttribute('tabindex');
}
