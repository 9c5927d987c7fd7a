import { useEffect, useRef, useState } from 'react';

import { ApiError } from '@/api/ApiError';
import { useNotificationEffect } from '@/live/useNotificationEffect';
import { useScreenFocus } from '@/navigation/useScreenFocus';

import { sameInputs } from './sameInputs';

interface PanelState<T> {
  status: 'idle' | 'loading' | 'ready' | 'error' | 'unavailable';
  data: T | undefined;
  error: Error | null;
  loadedAt: Date | null;
}

/** An optional panel beside a screen's main data. */
export interface OptionalQuery<T> extends PanelState<T> {
  reload: () => Promise<void>;
}

interface PanelOptions {
  enabled?: boolean;
  /** A second condition: mostly that the screen's main data is there. */
  after?: boolean;
  /** Age from which a return to the screen reloads the panel. */
  staleMs?: number;
  /** Live events that reload the panel. */
  reloadOn?: readonly string[];
  /** Least time between the start of a load and a reload caused by an event. */
  throttleMs?: number;
}

/** Answers that say the server doesn't offer this at all, or not to this user. */
const NOT_OFFERED = [403, 404, 405, 501];

/** Stock changes with every bill, far too often for an optional panel. */
const TOO_FREQUENT = 'stock.changed';

/** Loads a panel that hides itself where the server doesn't offer it. */
export function useOptionalQuery<T>(
  loader: () => Promise<T>,
  inputs: readonly unknown[] = [],
  { enabled = true, after = true, staleMs = 300_000, reloadOn = [], throttleMs = 30_000 }: PanelOptions = {},
): OptionalQuery<T> {
  const isActive = enabled && after;
  const [state, setState] = useState<PanelState<T>>({
    status: 'loading',
    data: undefined,
    error: null,
    loadedAt: null,
  });
  const latestLoad = useRef({ number: 0, startedAt: 0 });
  const latestShowing = useRef({ loader, isActive });
  const loadedInputs = useRef<readonly unknown[] | null>(null);
  const waiting = useRef<ReturnType<typeof setTimeout> | null>(null);

  const load = async () => {
    if (!latestShowing.current.isActive) return;
    const number = latestLoad.current.number + 1;
    latestLoad.current = { number, startedAt: Date.now() };
    const finish = (change: Partial<PanelState<T>>) => {
      if (number === latestLoad.current.number) setState((shown) => ({ ...shown, ...change }));
    };
    setState((shown) => ({
      ...shown,
      status: shown.status === 'ready' && shown.data !== undefined ? 'ready' : 'loading',
    }));
    try {
      const data = await latestShowing.current.loader();
      finish({ status: 'ready', data, error: null, loadedAt: new Date() });
    } catch (failure) {
      const error = failure as Error;
      const isOffered = !(error instanceof ApiError && NOT_OFFERED.includes(error.status));
      finish(isOffered ? { status: 'error', error } : { status: 'unavailable', data: undefined, error });
    }
  };

  useEffect(() => {
    latestShowing.current = { loader, isActive };
    if (!isActive) {
      loadedInputs.current = null;
    } else if (!loadedInputs.current || !sameInputs(loadedInputs.current, inputs)) {
      loadedInputs.current = inputs;
      void load();
    }
  });

  useScreenFocus(() => {
    const isStale = state.loadedAt && Date.now() - state.loadedAt.getTime() > staleMs;
    if (isStale) void load();
  });

  useNotificationEffect(
    reloadOn.filter((type) => type !== TOO_FREQUENT),
    () => {
      if (!isActive || waiting.current) return;
      const wait = latestLoad.current.startedAt + throttleMs - Date.now();
      if (wait <= 0) {
        void load();
        return;
      }
      waiting.current = setTimeout(() => {
        waiting.current = null;
        void load();
      }, wait);
    },
  );

  useEffect(
    () => () => {
      latestLoad.current.number += 1;
      if (waiting.current) clearTimeout(waiting.current);
    },
    [],
  );

  return { ...state, status: isActive ? state.status : 'idle', reload: load };
}
