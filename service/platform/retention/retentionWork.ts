import { istHour } from '@/format/dates';

import { storageFault } from './archive';
import { executeRun } from './executeRun';
import { policyOf, type Policy } from './retentionPolicy';
import { alertOperators, reportYears, UNDER_WAY, type Run } from './retentionRun';
import type { State } from '../../records/state';
import { refuse } from '../../server/refuse';
import type { Service } from '../../server/service';
import { pharmaciesOf } from '../../setup/organization';

const MINUTE_MS = 60_000;

const atWork = new WeakSet<State>();

/** Refuses to begin while an archive is written or read: two at once could undo each other. */
export async function workAlone<Result>(state: State, work: () => Promise<Result>): Promise<Result> {
  if (atWork.has(state)) refuse('retention.busy');
  atWork.add(state);
  try {
    return await work();
  } finally {
    atWork.delete(state);
  }
}

/** What the service does by itself every hour: approved runs, and once a day a dry run with its checks. */
export async function doDueRetention(service: Service): Promise<void> {
  const { state, now } = service;
  if (atWork.has(state)) return;
  const policy = policyOf(state);
  await workAlone(state, async () => {
    for (const run of state.retentionRuns.filter((other) => isDue(other, policy, now()))) {
      await executeRun(service, run);
    }
  });
  if (policy.enabled && istHour(new Date(now()).toISOString()) === policy.runAtHour) await checkAll(service);
  await service.save();
}

/** A failed run is tried again a few times; one that the service was stopped in goes on. */
function isDue(run: Run, { maxAttempts, retryAfterMinutes }: Policy, now: number): boolean {
  if (!run.approvedAt) return false;
  const waitedMs = now - Date.parse(run.completedAt ?? run.approvedAt);
  const canRetry = run.attempts < maxAttempts && waitedMs >= retryAfterMinutes * MINUTE_MS;
  return UNDER_WAY.includes(run.state) || (run.state === 'Failed' && canRetry);
}

async function checkAll(service: Service): Promise<void> {
  const fault = await storageFault(service);
  if (fault) alertOperators(service, fault);
  const years = pharmaciesOf(service.state).flatMap(({ id }) => reportYears(service, id));
  const isLeft = years.some(({ tables }) => tables.some(({ wouldDelete }) => wouldDelete > 0));
  if (isLeft) alertOperators(service, 'records_beyond_window');
}
