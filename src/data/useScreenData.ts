import { useEffect, useRef, useState } from 'react';

import { useScreenFocus } from '@/navigation/useScreenFocus';

import { keepUnchanged } from './keepUnchanged';
import { outcomeOf } from './outcomeOf';
import { sameInputs } from './sameInputs';

interface LoadState<T> {
  /** Undefined until the first successful load; null is an answer like any other. */
  data: T | undefined;
  error: Error | null;
  /** A load runs and there is nothing to show yet. */
  loading: boolean;
  /** The user asked for fresh data, which is on its way. */
  refreshing: boolean;
  /** The data shown belong to earlier inputs; the new ones are on their way. */
  switching: boolean;
  loadedAt: Date | null;
}

/** What a screen shows, and how its loading stands. */
export interface ScreenQuery<T> extends LoadState<T> {
  /** Loads again quietly; the promise resolves when the load has ended, and never rejects. */
  reload: () => Promise<void>;
  refresh: () => Promise<void>;
  setData: (next: T | ((current: T | undefined) => T | undefined)) => void;
}

type LoadKind = 'reload' | 'refresh' | 'switch';

const SETTLED = { loading: false, refreshing: false, switching: false };

/**
 * Loads what a screen is about: on each focus, when the inputs change, and on request. Only the latest load
 * may change what is shown.
 */
export function useScreenData<T>(loader: () => Promise<T>, inputs: readonly unknown[] = []): ScreenQuery<T> {
  const [state, setState] = useState<LoadState<T>>({
    ...SETTLED,
    data: undefined,
    error: null,
    loading: true,
    loadedAt: null,
  });
  const latestLoad = useRef(0);
  const latestLoader = useRef(loader);
  const loadedInputs = useRef(inputs);

  const load = async (kind: LoadKind) => {
    const number = (latestLoad.current += 1);
    const finish = (change: (shown: LoadState<T>) => Partial<LoadState<T>>) => {
      if (number === latestLoad.current) setState((shown) => ({ ...shown, ...SETTLED, ...change(shown) }));
    };
    setState((shown) => {
      const hasData = shown.data !== undefined;
      return {
        ...shown,
        error: null,
        loading: !hasData,
        refreshing: hasData && kind === 'refresh',
        switching: hasData && kind === 'switch',
      };
    });
    const { result, failure } = await outcomeOf(latestLoader.current);
    finish(({ data }) =>
      failure ? { error: failure } : { data: keepUnchanged(data, result), error: null, loadedAt: new Date() },
    );
  };

  useEffect(() => {
    latestLoader.current = loader;
  });

  useScreenFocus(() => void load('reload'));

  useEffect(() => {
    if (sameInputs(loadedInputs.current, inputs)) return;
    loadedInputs.current = inputs;
    void load('switch');
  });

  useEffect(
    () => () => {
      latestLoad.current += 1;
    },
    [],
  );

  return {
    ...state,
    reload: () => load('reload'),
    refresh: () => load('refresh'),
    setData: (next) =>
      setState((shown) => ({
        ...shown,
        data:
          typeof next === 'function' ? (next as (current: T | undefined) => T | undefined)(shown.data) : next,
      })),
  };
}
