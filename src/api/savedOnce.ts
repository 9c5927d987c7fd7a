import { ApiError } from './ApiError';
import { newId } from './newId';

/** Holds a form's idempotency key, so that a save pressed again after a lost answer saves nothing twice. */
export interface KeyHolder {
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
