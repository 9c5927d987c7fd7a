import type { RefObject } from 'react';
import { AccessibilityInfo, TextInput, type HostInstance, type ViewProps } from 'react-native';

/** What can take the screen reader's focus: the reference of a view, a button or a field. */
export type FocusTarget = RefObject<HostInstance | null>;

export function isScreenReaderEnabled(): Promise<boolean> {
  return AccessibilityInfo.isScreenReaderEnabled();
}

/** Calls back when a screen reader goes on or off, until the returned function is called. */
export function onScreenReaderChange(onChange: (isEnabled: boolean) => void): () => void {
  const listener = AccessibilityInfo.addEventListener('screenReaderChanged', onChange);
  return () => listener.remove();
}

/** How long a message of this many milliseconds should stay for somebody who asked the system for more time. */
export function recommendedTimeout(duration: number): Promise<number> {
  return AccessibilityInfo.getRecommendedTimeoutMillis(duration);
}

/** Moves the screen reader to an element; one that is gone by now is left alone. */
export function focusElement(target: FocusTarget | undefined): void {
  if (!target?.current) return;
  try {
    AccessibilityInfo.sendAccessibilityEvent(target.current, 'focus');
  } catch {
    // The screen reader stays where it is.
  }
}

/** Whether something is being typed in a field of this view. The reader is there, too. */
export function isTypingIn(view: HostInstance): boolean {
  const field = TextInput.State.currentlyFocusedInput();
  return field !== null && view.contains(field);
}

/** Where a screen reader or a key has pressed, the latest first. */
let pressed: HostInstance[] = [];
let isByFinger = true;

/** Properties of the view around the app, which note where somebody works without a finger. */
export const NOTES_PLACES = {
  onTouchStart() {
    isByFinger = true;
  },
  onClickCapture({ target }: { target: HostInstance }) {
    isByFinger = false;
    pressed = [target, ...pressed.filter((place) => place !== target && place.isConnected)];
  },
} as ViewProps;

/** The places where a screen reader or a keyboard was, the latest first. */
export const lastPlaces = (): readonly HostInstance[] => pressed;

/** Whether the last press was that of a screen reader or a key. */
export const isWithoutFinger = () => !isByFinger;

/** Has the screen reader say a text that appears nowhere on screen. */
export function announce(text: string): void {
  AccessibilityInfo.announceForAccessibility(text);
}
