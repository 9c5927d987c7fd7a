import { useState } from 'react';

import { ApiError } from '@/api/ApiError';
import { newId } from '@/platform/newId';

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

/** Holds a form's idempotency key, so that a save pressed again after a lost answer saves nothing twice. */
interface KeyHolder {
  current: string;
}

/**
 * One save of `useSavedOnce`, under the form's key. The key is renewed once the server has used it; until then a
 * repeated save sends the same one. `mayBeSaved` tells the user that the record may already be there.
 */
export async function savedOnce<T>(key: KeyHolder, mayBeSaved: string, save: () => Promise<T>): Promise<T> {
  try {
    const saved = await save();
    key.current = newId();
    return saved;
  } catch (error) {
    if (!(error instanceof ApiError) || error.code !== 'idempotency.key_reused') throw error;
    key.current = newId();
    const { status, code, correlationId } = error;
    throw new ApiError({ status, code, correlationId, message: mayBeSaved, detail: mayBeSaved });
  }
}
