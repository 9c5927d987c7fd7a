import { ProgressRing } from '@/charts/ProgressRing';

import type { countChecks } from './readiness';

interface ReadinessRingProps {
  counts: ReturnType<typeof countChecks>;
  size: number;
  thickness: number;
  /** Whether everything is done: the ring then has no figures in its middle. */
  isReady?: boolean;
  accessibilityLabel: string;
}

/** How many checks are done, still to do, and in the way of billing. */
export function ReadinessRing({ counts, isReady = false, ...ring }: ReadinessRingProps) {
  const { done, todo, blocking, total } = counts;
  const share = (count: number) => (total > 0 ? count / total : 0);
  return (
    <ProgressRing
      value={share(done)}
      segments={[
        { key: 'done', value: share(done), tone: 'success' },
        { key: 'todo', value: share(todo), tone: 'warning' },
        { key: 'blocking', value: share(blocking), tone: 'error' },
      ]}
      centerText={isReady ? undefined : `${done}/${total}`}
      {...ring}
    />
  );
}
