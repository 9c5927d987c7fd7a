import { Animated } from 'react-native';

import { settled } from './useMeasured';

/** A body that rests further down than this is being read, not just touched. */
const REST_TOLERANCE = 24;

/** How much of the scrolling header still shows when the compact one begins to take over. */
export const HEADER_REST = 32;

/**
 * Where a screen's body is scrolled to. Scrolling draws only those who read something from it that has
 * changed.
 */
export function createScrollPosition() {
  const subscribers = new Set<() => void>();
  let offset = 0;
  let bodyHeight = 0;
  let headerHeight = 0;
  let restsScrolled = false;

  const tell = () => subscribers.forEach((subscriber) => subscriber());
  const rest = (at: number) => {
    restsScrolled = at > REST_TOLERANCE;
    tell();
  };
  const headerEnd = () => Math.max(headerHeight - HEADER_REST, 1);

  return {
    /** The offset for styles that follow it without a drawing. */
    animated: new Animated.Value(0),
    subscribe(subscriber: () => void) {
      subscribers.add(subscriber);
      return () => {
        subscribers.delete(subscriber);
      };
    },

    /** The offset at which the scrolling header counts as gone. */
    headerEnd,
    /** Beyond it nothing that follows the offset changes any more. */
    fadesEnd: () => headerEnd() + HEADER_REST,
    isPastHeader: () => offset > headerEnd(),
    /** Whether the body came to rest scrolled down; it doesn't change in the middle of a scroll. */
    restsScrolled: () => restsScrolled,

    /** Another body begins at its top. */
    begin() {
      offset = 0;
      this.animated.setValue(0);
      rest(0);
    },
    move(to: number) {
      offset = to;
      tell();
    },
    rest,
    restHere: () => rest(offset),
    measureBody(height: number) {
      bodyHeight = height;
    },
    measureHeader(height: number) {
      headerHeight = settled(headerHeight, height);
      tell();
    },
    /** Shorter content may no longer be scrolled at all. */
    measureContent(height: number) {
      if (height <= bodyHeight + REST_TOLERANCE || offset <= REST_TOLERANCE) restsScrolled = false;
      tell();
    },
  };
}

export type ScrollPosition = ReturnType<typeof createScrollPosition>;
