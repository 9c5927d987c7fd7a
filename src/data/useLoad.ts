import { useEffect, useRef, useState } from 'react';

import { timeNow } from '@/format/clock';
import { useWorkplace } from '@/session/useAuth';

import { keepUnchanged, sameInputs } from './keepUnchanged';
import { outcomeOf } from './outcomeOf';
import { useAnotherTry } from './useAnotherTry';

type Inputs = readonly unknown[];
type Change<T> = T | ((current: T | undefined) => T | undefined);

/** What has been loaded, with all that it belongs to. */
interface Loaded<T> {
  /** The user and the branch that it was loaded for. */
  workplace: string | null;
  inputs: Inputs;
  data: T | undefined;
  error: Error | null;
  loadedAt: Date | null;
  /** The user asked for fresh data, which is on its way. */
  refreshing: boolean;
}

interface Load<T> extends Pick<Loaded<T>, 'data' | 'error' | 'loadedAt' | 'refreshing'> {
  /** The data belong to earlier inputs. */
  isOutdated: boolean;
  /** Gives what has come of it, undefined when it failed; never rejects. */
  load: (asked?: 'refresh') => Promise<T | undefined>;
  /** Puts what is already known in place of what was loaded. A load that runs is older: it is done again. */
  setData: (next: Change<T>) => void;
}

/**
 * Runs a loader when `load` is called, and keeps the answer with the inputs for which it was asked. Only the
 * latest load changes what is shown. When the data for new inputs can't be loaded, those for the old ones go
 * too. Nothing that was loaded for one branch or user is ever shown under another.
 */
export function useLoad<T>(loader: () => Promise<T>, inputs: Inputs): Load<T> {
  const workplace = useWorkplace();
  const nothing: Loaded<T> = {
    workplace,
    inputs,
    data: undefined,
    error: null,
    loadedAt: null,
    refreshing: false,
  };
  const [held, setHeld] = useState(nothing);
  const shown = held.workplace === workplace ? held : nothing;
  const asked = useRef({ loader, inputs, workplace });
  const running = useRef({ number: 0, isRunning: false });

  useEffect(() => {
    asked.current = { loader, inputs, workplace };
  });

  useEffect(
    () => () => {
      running.current.number += 1;
    },
    [],
  );

  const load: Load<T>['load'] = async (kind) => {
    const { loader: ask, ...what } = asked.current;
    const number = running.current.number + 1;
    running.current = { number, isRunning: true };
    setHeld((before) => ({ ...before, error: null, refreshing: kind === 'refresh' }));
    const { result, failure } = await outcomeOf(ask);
    if (number !== running.current.number) return result;
    running.current.isRunning = false;
    setHeld((before) => {
      const answer = { ...before, ...what, refreshing: false };
      const isSameList = before.workplace === what.workplace;
      if (!failure) {
        const data = keepUnchanged(isSameList ? before.data : undefined, result);
        return { ...answer, data, error: null, loadedAt: new Date(timeNow()) };
      }
      const stays = isSameList && sameInputs(before.inputs, what.inputs);
      return { ...answer, error: failure, ...(!stays && { data: undefined, loadedAt: null }) };
    });
    return result;
  };

  useAnotherTry(shown.error, () => void load());

  return {
    data: shown.data,
    error: shown.error,
    loadedAt: shown.loadedAt,
    refreshing: shown.refreshing,
    isOutdated: !sameInputs(shown.inputs, inputs),
    load,
    setData(next) {
      setHeld((before) => {
        const known = before.workplace === workplace ? before.data : undefined;
        const data =
          typeof next === 'function' ? (next as (current: T | undefined) => T | undefined)(known) : next;
        return { ...before, workplace, data };
      });
      if (running.current.isRunning) void load();
    },
  };
}
