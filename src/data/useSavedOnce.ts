import { NavigationRouteContext } from '@react-navigation/native';
import { use, useEffect, useRef, useState } from 'react';

import { ApiError, isSettledBy, isToBeLookedUp, isUnanswered } from '@/api/ApiError';
import { maySendAgain, wasDoneBefore } from '@/api/sentAgain';
import { timeNow } from '@/format/clock';
import { t } from '@/i18n/translate';
import { newId } from '@/platform/newId';
import { useAuth } from '@/session/useAuth';

import { outcomeOf } from './outcomeOf';
import {
  forgetSave,
  loadUnansweredSaves,
  nameOfSave,
  rememberSave,
  unansweredSaves,
} from './unansweredSaves';
import { useAction, type Action } from './useAction';
import { createStore, useStore } from './useStore';

export interface SavedOnce extends Omit<Action, 'run'> {
  /** Saves under the key; gives what the server answered, undefined when it failed or a save was still running. */
  run: <T>(save: (idempotencyKey: string) => Promise<T>) => Promise<T | undefined>;
}

/** The screens, by the key of their route, in which nobody knows for sure whether what was entered is saved. */
export const savesInDoubt = createStore<readonly { screen: string | undefined }[]>([]);

/**
 * What a second, equal one would be. "meant": there can be two, as of payments, so somebody who saves again is asked.
 * "mistaken": nobody means a second customer of one name and number. "refused": the server takes no second one.
 */
export type SecondOne = 'meant' | 'mistaken' | 'refused';

/**
 * Saves whatever creates a record or moves money or stock: one press at a time, and under one key that lasts until the
 * server has answered, so that a save pressed again after a lost answer saves nothing twice.
 *
 * `about` names what is saved, by its kind and what makes it this one ("return 7f3…"). When a form was left without an
 * answer and is opened again about the same, be it after a new start of the app, its error is `maybeSaved`: a text that
 * says where to look whether the record is there. It goes on with the same key, so the server tells what became of it.
 */
export function useSavedOnce(maybeSaved: string, about = '', secondOne: SecondOne = 'meant'): SavedOnce {
  const { run, error, ...action } = useAction();
  const [ownKey] = useState(() => ({ current: newId() }));
  const { user, branch } = useAuth();
  const by = user?.id;
  const name = nameOfSave(branch?.branchId, about);
  /** Whoever left a form while it saved may enter the same again here, and press only when the answer has come. */
  const leftAtOpening = useRef(unansweredSaves.get());
  const isLeft = useStore(unansweredSaves, (saves) => Boolean(about && saves[name]));
  useEffect(() => void loadUnansweredSaves(), []);

  const shown =
    error ?? (isLeft && !action.busy ? new ApiError({ code: 'network_error', message: maybeSaved }) : null);
  const isInDoubt = action.busy || isUnanswered(shown) || isToBeLookedUp(shown);
  const screen = use(NavigationRouteContext)?.key;
  useEffect(() => {
    if (!isInDoubt) return;
    const save = { screen };
    savesInDoubt.set([...savesInDoubt.get(), save]);
    return () => savesInDoubt.set(savesInDoubt.get().filter((other) => other !== save));
  }, [isInDoubt, screen]);

  return {
    ...action,
    error: shown,
    run: (save) =>
      run(async () => {
        await loadUnansweredSaves();
        const left = { ...leftAtOpening.current, ...unansweredSaves.get() }[name];
        // The server tells only whoever has sent it. A colleague at the same device reads that it may be saved.
        const isSameSave = left !== undefined && left.by === by && maySendAgain(left.sentAt);
        const { key: sent, sentAt } = isSameSave ? left : { key: ownKey.current, sentAt: timeNow() };
        const isFromOtherForm = sent !== ownKey.current;
        const key = isFromOtherForm ? { current: sent } : ownKey;
        if (about) rememberSave(name, { key: sent, sentAt, by }, { onDevice: secondOne !== 'refused' });

        const { result, failure } = await outcomeOf(() => savedOnce(key, maybeSaved, () => save(sent)));
        const isOpen = failure && (isSameSave ? !isSettledBy(failure) : isUnanswered(failure));
        if (about && !isOpen) {
          leftAtOpening.current = {};
          forgetSave(sent);
        }
        if (failure) throw failure;
        if (isFromOtherForm && secondOne === 'meant' && wasDoneBefore(sent)) throw savedBefore(result);
        return result;
      }),
  };
}

/** Asks whether another one is meant. `answer` is what the server had answered at the first try. */
function savedBefore(answer: unknown): ApiError {
  return new ApiError({
    status: 409,
    code: 'idempotency.key_reused',
    message: t('common.form.savedBefore'),
    problem: { answer },
  });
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
    if (!isToBeLookedUp(error)) throw error;
    key.current = newId();
    const { message, correlationId } = error;
    throw new ApiError({
      status: 409,
      code: 'idempotency.key_reused',
      correlationId,
      message: maybeSaved || message,
    });
  }
}
