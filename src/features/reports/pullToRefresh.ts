import { createContext, use, useEffect, useEffectEvent, useState } from 'react';

type Reload = () => Promise<unknown>;

/** The parts of a page that load their own figures, so that pulling the page down reloads them. */
export const RefreshedParts = createContext<Set<Reload>>(new Set());

/**
 * Loads all parts of a page again when the user pulls it down; `refreshing` until the last one has finished.
 */
export function usePullToRefresh() {
  const [parts] = useState(() => new Set<Reload>());
  const [refreshing, setRefreshing] = useState(false);

  const refresh = async () => {
    setRefreshing(true);
    await Promise.all([...parts].map((reload) => reload()));
    setRefreshing(false);
  };
  return { parts, refreshing, refresh };
}

/** Loads a part again whenever the user pulls down its page. */
export function useReloadOnPull(reload: Reload): void {
  const parts = use(RefreshedParts);
  const reloadNow = useEffectEvent(reload);

  useEffect(() => {
    const part = () => reloadNow();
    parts.add(part);
    return () => void parts.delete(part);
  }, [parts]);
}
