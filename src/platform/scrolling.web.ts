import type { Animated, NativeScrollEvent, NativeSyntheticEvent } from 'react-native';

import { REACHED_BY_TAB } from './dialog.web';

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;

/**
 * In a browser every scroll counts as a drag, also the one that brings the field into view in which somebody
 * has begun to type.
 */
export const keyboardDismissMode = 'none';

/** Here each new value draws what follows it, so the value stops where nothing changes any more. */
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

/** Calls back when scrolling comes to rest, until the answered function is called. */
export function onScrollEnd(scrollable: unknown, onEnd: () => void): () => void {
  if (!(scrollable instanceof HTMLElement)) return () => {};
  scrollable.addEventListener('scrollend', onEnd);
  return () => scrollable.removeEventListener('scrollend', onEnd);
}

/** What holds nothing that the keyboard could come to is reached itself while it can be scrolled. */
export function reachByKeyboard(scrollable: unknown): void {
  if (!(scrollable instanceof HTMLElement)) return;
  const hasControls = scrollable.querySelector(REACHED_BY_TAB) !== null;
  if (!hasControls && scrollable.scrollHeight > scrollable.clientHeight) scrollable.tabIndex = 0;
  else scrollable.removeAttribute('tabindex');
}
