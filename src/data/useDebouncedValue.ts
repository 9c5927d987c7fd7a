import { useEffect, useState } from 'react';

/** How long typing rests before a search begins. */
export const TYPING_PAUSE_MS = 300;

/** Follows a value once it has stood still for a while (ms): a search waits until the typing pauses. */
export function useDebouncedValue<T>(value: T, delay = TYPING_PAUSE_MS): T {
  const [settled, setSettled] = useState(value);

  useEffect(() => {
    const timer = setTimeout(() => setSettled(() => value), delay);
    return () => clearTimeout(timer);
  }, [value, delay]);

  return settled;
}
