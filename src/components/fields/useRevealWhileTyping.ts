import { useEffect, type RefObject } from 'react';
import { Keyboard, type View } from 'react-native';

import { REVEAL_DELAY_MS, useReveal } from '../layout/useReveal';

/** Keeps the focused field above the keyboard, and its message in sight when an error makes it taller. */
export function useRevealWhileTyping(
  field: RefObject<View | null>,
  isFocused: boolean,
  message: string | null,
): void {
  const reveal = useReveal();

  useEffect(() => {
    if (!isFocused) return;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const revealSoon = () => {
      clearTimeout(timer);
      timer = setTimeout(() => reveal(field.current), REVEAL_DELAY_MS);
    };
    if (Keyboard.isVisible() || message) revealSoon();
    const listener = Keyboard.addListener('keyboardDidShow', revealSoon);
    return () => {
      listener.remove();
      clearTimeout(timer);
    };
  }, [field, isFocused, message, reveal]);
}
