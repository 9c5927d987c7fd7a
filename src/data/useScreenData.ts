import { useEffect, useRef } from 'react';

import { useWorkplace } from '@/session/useAuth';

import { sameInputs } from './keepUnchanged';
import { useEachFocus } from './useEachFocus';
import { useLoad } from './useLoad';

/** What a screen shows, and how its loading stands. */
export interface ScreenQuery<T> {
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
  /** Loads again quietly. The promise gives what has come of it, undefined when that failed, and never rejects. */
  reload: () => Promise<T | undefined>;
  refresh: () => Promise<unknown>;
  /** Shows what the server has just answered to a change; an older answer can't undo it. */
  setData: (next: T | ((current: T | undefined) => T | undefined)) => void;
}

/** Loads what a screen is about: on each focus, when the inputs or the branch change, and on request. */
export function useScreenData<T>(loader: () => Promise<T>, inputs: readonly unknown[] = []): ScreenQuery<T> {
  const { data, error, loadedAt, refreshing, isOutdated, load, setData } = useLoad(loader, inputs);
  const belongsTo = [useWorkplace(), ...inputs];
  const loadedFor = useRef(belongsTo);

  useEachFocus(() => void load());

  useEffect(() => {
    if (sameInputs(loadedFor.current, belongsTo)) return;
    loadedFor.current = belongsTo;
    void load();
  });

  const hasData = data !== undefined;
  return {
    data,
    error,
    loadedAt,
    loading: !hasData && !error,
    refreshing: hasData && refreshing,
    switching: hasData && isOutdated,
    reload: () => load(),
    refresh: () => load('refresh'),
    setData,
  };
}
