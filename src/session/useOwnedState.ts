import { useState } from 'react';

/** Gives the next value; it learns whose value it meets, so that a late answer can leave another's alone. */
type Change<T> = (value: T, owner: string) => T;

/**
 * State that belongs to somebody, such as a user at a branch. The next owner starts from `empty`, from the
 * first drawing on; while there is no owner, nothing is kept.
 */
export function useOwnedState<T>(owner: string | null, empty: T): [T, (change: Change<T>) => void] {
  const [held, setHeld] = useState({ owner, value: empty });
  if (held.owner !== owner) setHeld({ owner, value: empty });

  const changeValue = (change: Change<T>) =>
    setHeld((current) => {
      if (current.owner === null) return current;
      const value = change(current.value, current.owner);
      return Object.is(value, current.value) ? current : { ...current, value };
    });
  return [held.value, changeValue];
}
