/*
 * Follows the browser's online and offline events and renders anew when `navigator.onLine` has
 * changed; true means there is no network.
 */
import { useSyncExternalStore } from 'react';

export function useIsOffline(): boolean {
  return useSyncExternalStore(onChange, () => !navigator.onLine);
}

function onChange(tell: () => void): () => void {
  window.addEventListener('online', tell);
  window.addEventListener('offline', tell);
  return () => {
    window.removeEventListener('online', tell);
    window.removeEventListener('offline', tell);
  };
}
