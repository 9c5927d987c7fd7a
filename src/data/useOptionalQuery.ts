import { NavigationContext } from '@react-navigation/native';
import { use, useEffect, useEffectEvent, useRef, useState } from 'react';

import { ApiError } from '@/api/ApiError';
import { timeNow } from '@/format/clock';
import { useNotificationEffect } from '@/live/useNotificationEffect';
import { useWorkplace } from '@/session/useAuth';

import { sameInputs } from './keepUnchanged';
import { outcomeOf } from './outcomeOf';
import { useEachFocus } from './useEachFocus';
import { useLoad } from './useLoad';

/** An optional panel beside a screen's main data. */
export interface OptionalQuery<T> {
  status: 'idle' | 'loading' | 'ready' | 'error' | 'unavailable';
  data: T | undefined;
  error: Error | null;
  loadedAt: Date | null;
  /** The data shown belong to earlier inputs; the new ones are on their way. */
  switching: boolean;
  reload: () => Promise<void>;
  /** Shows what the server has just answered to a change of what is loaded. */
  change: (change: (current: T) => T) => void;
}

interface PanelOptions {
  enabled?: boolean;
  /** A second condition: mostly that the screen's main data is there. */
  after?: boolean;
  /** Age from which a return to the screen reloads the panel. */
  staleMs?: number;
  /** Live events that reload the panel; behind another screen it waits until it comes back into view. */
  reloadOn?: readonly string[];
  /** Least time between the start of a load and a reload caused by an event. */
  throttleMs?: number;
}

/** Answers that say the server doesn't offer this at all, or not to this user. */
const NOT_OFFERED = [403, 404, 405, 501];

/** Stock changes with every bill, far too often for an optional panel. */
const TOO_FREQUENT = 'stock.changed';

/** Takes the place of the data where the server says that there is nothing to load. */
class Unavailable {
  constructor(readonly error: ApiError) {}
}

async function loadOffered<T>(loader: () => Promise<T>): Promise<T | Unavailable> {
  const { result, failure } = await outcomeOf(loader);
  if (!failure) return result;
  if (failure instanceof ApiError && NOT_OFFERED.includes(failure.status)) return new Unavailable(failure);
  throw failure;
}

/** Loads a panel that hides itself where the server doesn't offer it. */
export function useOptionalQuery<T>(
  loader: () => Promise<T>,
  inputs: readonly unknown[] = [],
  { enabled = true, after = true, staleMs = 300_000, reloadOn = [], throttleMs = 30_000 }: PanelOptions = {},
): OptionalQuery<T> {
  const isActive = enabled && after;
  const query = useLoad(() => loadOffered(loader), inputs);
  const belongsTo = [useWorkplace(), ...inputs];
  const loadedFor = useRef<readonly unknown[] | null>(null);
  const startedAt = useRef(0);
  /** When the reload that an event has asked for may begin. */
  const [dueAt, setDueAt] = useState<number | null>(null);
  const navigation = use(NavigationContext);
  const isInView = () => navigation?.isFocused() ?? true;
  const isOutOfDate = useRef(false);

  const load = async () => {
    if (!isActive) return;
    startedAt.current = Date.now();
    isOutOfDate.current = false;
    await query.load();
  };
  const loadNow = useEffectEvent(() => {
    setDueAt(null);
    if (isInView()) void load();
    else isOutOfDate.current = true;
  });

  useEffect(() => {
    if (!isActive) {
      loadedFor.current = null;
    } else if (!loadedFor.current || !sameInputs(loadedFor.current, belongsTo)) {
      loadedFor.current = belongsTo;
      void load();
    }
  });

  useEachFocus(() => {
    const isStale = query.loadedAt && timeNow() - query.loadedAt.getTime() > staleMs;
    if (isStale || isOutOfDate.current) void load();
  });

  useNotificationEffect(
    reloadOn.filter((type) => type !== TOO_FREQUENT),
    () => {
      if (!isInView()) isOutOfDate.current = true;
      else if (isActive && dueAt === null) {
        setDueAt(Math.max(Date.now(), startedAt.current + throttleMs));
      }
    },
  );

  useEffect(() => {
    if (dueAt === null) return;
    const timer = setTimeout(loadNow, dueAt - Date.now());
    return () => clearTimeout(timer);
  }, [dueAt]);

  const { data, error, loadedAt, isOutdated } = query;
  const shared = {
    loadedAt,
    switching: data !== undefined && isOutdated,
    reload: load,
    change: (change: (current: T) => T) =>
      query.setData((now) => (now === undefined || now instanceof Unavailable ? now : change(now))),
  };
  if (data instanceof Unavailable) {
    return { ...shared, status: isActive ? 'unavailable' : 'idle', data: undefined, error: data.error };
  }
  const loaded = data === undefined ? 'loading' : 'ready';
  return { ...shared, status: isActive ? (error ? 'error' : loaded) : 'idle', data, error };
}
