/**
 * Turns the space bar into one `onPress`, however long it is held down.
 */
export function pressOnSpace(onPress: (() => void) | undefined): object {
  return {
    onKeyDown: (event: KeyboardEvent) => {
      if (event.key !== ' ') return;
      // The page would scroll.
      event.preventDefault();
      if (!event.repeat) onPress?.();
    },
  };
}
