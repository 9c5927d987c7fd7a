import { useState } from 'react';

import { ApiError, isOffline, isSettledBy } from '@/api/ApiError';
import { newId } from '@/platform/newId';
import { useWorkplace } from '@/session/useAuth';

import { outcomeOf } from './outcomeOf';
import { useAction, type Action } from './useAction';
import { createStore, useStore } from './useStore';

export interface SavedOnce extends Omit<Action, 'run'> {
  /** Saves under the key; gives what the server answered, undefined when it failed or a save was still running. */
  run: <T>(save: (idempotencyKey: string) => Promise<T>) => Promise<T | undefined>;
}

interface UnansweredSave {
  key: string;
  /** What the form says when it is opened again. */
  notice: ApiError;
}

/** The saves that no answer has come to, by who saved what. They outlive the forms that they were sent from. */
const unansweredSaves = createStore<Readonly<Record<string, UnansweredSave>>>({});

/**
 * Saves whatever creates a record or moves money or stock: one press at a time, and under one key that lasts until the
 * server has answered, so that a save pressed again after a lost answer saves nothing twice.
 *
 * `about` names what is saved, by its kind and what makes it this one ("return 7f3…"). When a form was left without an
 * answer and is opened again about the same, it goes on with the same key, and its error is `maybeSaved`: a text that
 * says where to look whether the record is there.
 */
export function useSavedOnce(maybeSaved: string, about = ''): SavedOnce {
  const { run, error, ...action } = useAction();
  const [key] = useState(() => ({ current: newId() }));
  const saved = `${useWorkplace()} ${about}`;
  const unanswered = useStore(unansweredSaves, (saves) => saves[saved]);

  return {
    ...action,
    error: error ?? (action.busy ? null : (unanswered?.notice ?? null)),
    run: (save) =>
      run(async () => {
        const earlier = unansweredSaves.get()[saved];
        key.current = earlier?.key ?? key.current;
        const sent = key.current;
        const { result, failure } = await outcomeOf(() => savedOnce(key, maybeSaved, () => save(sent)));
        const others = Object.entries(unansweredSaves.get()).filter(([, held]) => held.key !== sent);
        if (about && failure && (earlier ? !isSettledBy(failure) : isOffline(failure))) {
          const notice = new ApiError({ code: 'network_error', message: maybeSaved });
          others.push([saved, { key: sent, notice }]);
        }
        unansweredSaves.set(Object.fromEntries(others));
        if (failure) throw failure;
        return result;
      }),
  };
}

/** Holds a form's idempotency key, so that a save pressed again after a lost answer saves nothing twice. */
interface KeyHolder {
  current: string;
}

/**
 * Saves once under the key of a form, which lasts until the server has answered. `maybeSaved` tells the user
 * that the record may already be there.
 */
export async function savedOnce<T>(key: KeyHolder, maybeSaved: string, save: () => Promise<T>): Promise<T> {
  try {
    const saved = await save();
    key.current = newId();
    return saved;
  } catch (error) {
    if (!(error instanceof ApiError) || error.code !== 'idempotency.key_reused') throw error;
    key.current = newId();
    const { status, code, correlationId } = error;
    throw new ApiError({ status, code, correlationId, message: maybeSaved, detail: maybeSaved });
  }
}
