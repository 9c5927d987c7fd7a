import { Animated, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;

/** On Android, dragging the content puts the keyboard away. */
export const keyboardDismissMode = 'on-drag';

/** An `onScroll` under which a value follows the offset without waiting for the interface thread. */
export function followScroll(
  value: Animated.Value,
  _until: () => number,
  onScroll: (event: ScrollEvent) => void,
): (event: ScrollEvent) => void {
  const offset = { nativeEvent: { contentOffset: { y: value } } };
  return Animated.event([offset], { useNativeDriver: true, listener: onScroll });
}

/** Does nothing on Android, where lists report the end of a scroll themselves. */
export function onScrollEnd(_scrollable: unknown, _onEnd: () => void): () => void {
  return () => {};
}

/** Does nothing on Android, where a connected keyboard scrolls by itself. */
export function reachByKeyboard(_scrollable: unknown): void {}
