import { TableChip } from '@/components/display/TableChip';

import { RUN_STATES } from './retentionRun';

/** How far a pharmacy's financial year has come on its way out of the records. */
export function RetentionStateChip({ state }: { state: string }) {
  return <TableChip dot table={RUN_STATES} value={state} testID={`retention-state-${state}`} />;
}
