import { useState } from 'react';

import { saysTheSame } from '@/data/keepUnchanged';

type Counts<Filter extends string> = Partial<Record<Filter, number>>;

/**
 * The counts on a list's filter chips. One that can't be told now stays as it was last told for the same search.
 */
export function useKnownCounts<Filter extends string>(search: string, told: Counts<Filter>): Counts<Filter> {
  const [known, setKnown] = useState({ search, counts: told });
  const counts = known.search === search ? { ...known.counts, ...told } : told;
  if (known.search !== search || !saysTheSame(known.counts, counts)) setKnown({ search, counts });
  return counts;
}
