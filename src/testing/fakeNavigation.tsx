/*
 * Supplies a navigation context whose focus the test controls: what is drawn inside `Screen` can
 * subscribe to it, and leaving or coming back calls those listeners. One fake shares its focus
 * flag and listener sets among all its users.
 */
import { NavigationContext, type NavigationProp, type ParamListBase } from '@react-navigation/native';
import { act } from '@testing-library/react-native';
import type { ReactNode } from 'react';

type FocusEvent = 'focus' | 'blur';

/** Lets a test leave a screen and come back to it; `Screen` wraps what the screen shows. */
export function fakeNavigation() {
  const listeners = { focus: new Set<() => void>(), blur: new Set<() => void>() };
  let isFocused = true;
  const navigation = {
    isFocused: () => isFocused,
    addListener(event: FocusEvent, listener: () => void) {
      listeners[event].add(listener);
      return () => listeners[event].delete(listener);
    },
  } as unknown as NavigationProp<ParamListBase>;

  const tell = (event: FocusEvent) =>
    act(async () => {
      // Set before the listeners run, so that one calling `isFocused()` already sees the new
      // state.
      isFocused = event === 'focus';
      listeners[event].forEach((listener) => listener());
    });

  return {
    Screen: ({ children }: { children: ReactNode }) => (
      <NavigationContext value={navigation}>{children}</NavigationContext>
    ),
    leave: () => tell('blur'),
    comeBack: () => tell('focus'),
  };
}
