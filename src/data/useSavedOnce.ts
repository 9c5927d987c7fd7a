import { useState } from 'react';

import { newId } from '@/api/newId';
import { savedOnce } from '@/api/savedOnce';

import { useAction, type Action } from './useAction';

export interface SavedOnce extends Omit<Action, 'run'> {
  /** Saves under the key; gives what the server answered, undefined when it failed or a save was still running. */
  run: <T>(save: (idempotencyKey: string) => Promise<T>) => Promise<T | undefined>;
}

/**
 * Everything that creates a record or moves money or stock goes through here: one press at a time, and one key
 * that lasts until the server has used it, so that a save pressed again after a lost answer saves nothing twice.
 * `mayBeSaved` says where to look when something was corrected in between.
 */
export function useSavedOnce(mayBeSaved: string): SavedOnce {
  const { run, ...action } = useAction();
  const [key] = useState(() => ({ current: newId() }));
  return { ...action, run: (save) => run(() => savedOnce(key, mayBeSaved, () => save(key.current))) };
}
