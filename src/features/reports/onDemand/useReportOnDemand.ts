import { useEffect, useRef } from 'react';

import { sameInputs } from '@/data/keepUnchanged';
import { useLoad } from '@/data/useLoad';

export interface ReportOnDemand<T> {
  /** What was found for the choice that stands now, never for an earlier one. */
  data: T | undefined;
  error: Error | null;
  busy: boolean;
  /** Loads what is chosen, also again after a change; from the first time on each new choice loads at once. */
  load: () => Promise<void>;
}

/**
 * A report that costs the server too much to load it unasked. `inputs` are all that the user can choose: period,
 * view and the like. The latest choice wins, however late the answer to an earlier one comes.
 */
export function useReportOnDemand<T>(
  loader: () => Promise<T>,
  inputs: readonly unknown[],
): ReportOnDemand<T> {
  const report = useLoad(loader, inputs);
  const askedFor = useRef<readonly unknown[] | null>(null);

  const load = () => {
    askedFor.current = inputs;
    return report.load('refresh');
  };

  useEffect(() => {
    if (askedFor.current && !sameInputs(askedFor.current, inputs)) void load();
  });

  return {
    data: report.isOutdated ? undefined : report.data,
    error: report.error,
    busy: report.refreshing,
    load,
  };
}
