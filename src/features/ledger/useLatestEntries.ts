import { useState } from 'react';

import type { StatementEntry } from './statement';

const STEP = 30;

/** An account's entries, the latest first: some at once, and older ones on request. */
export function useLatestEntries(lines: readonly StatementEntry[]) {
  const [limit, setLimit] = useState(STEP);
  return {
    entries: lines.toReversed().slice(0, limit),
    /** How many `showOlder` adds; 0 when all are shown. */
    olderCount: Math.min(STEP, Math.max(0, lines.length - limit)),
    showOlder: () => setLimit(limit + STEP),
  };
}
