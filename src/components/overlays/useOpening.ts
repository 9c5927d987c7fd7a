import { useState } from 'react';

/** Counts how often something was opened. As a `key` the number gives every opening a state of its own. */
export function useOpening(visible: boolean): number {
  const [latest, setLatest] = useState({ visible, count: 0 });
  if (latest.visible !== visible) setLatest({ visible, count: latest.count + (visible ? 1 : 0) });
  return latest.count;
}
