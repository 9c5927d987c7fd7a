import type { LegalHold } from '@/features/platform/retention/holds/legalHold';
import type { Policies } from '@/features/platform/retention/policy/retentionPolicy';
import {
  mayApprove,
  type ReportYear,
  type RetentionReport,
} from '@/features/platform/retention/report/retentionReport';
import type { RetentionOverview } from '@/features/platform/retention/retentionOverview';
import {
  mayStart,
  type RestoreRecord,
  type RetentionRun,
  type RetentionRunSummary,
} from '@/features/platform/retention/runs/retentionRun';

import { archiveStorage } from './archive';
import { executeRun } from './executeRun';
import { allHolds, holdsOn, placeHold, releaseHold } from './legalHold';
import { cutoffDate, policyOf, savePolicy } from './policy';
import { restoreArchive } from './restoreArchive';
import { workAlone } from './retentionWork';
import { reportYears, type ReportedYear, type Run } from './run';
import { everywhere } from '../../server/access';
import type { Api } from '../../server/api';
import { nextVersion } from '../../server/nextVersion';
import { refuse } from '../../server/refuse';
import type { Service } from '../../server/service';
import { pharmaciesOf } from '../../setup/organization';

const OPERATOR = everywhere('platform.retention.run');
const RESTORER = everywhere('platform.retention.restore');

/** Old years of all pharmacies: what is kept how long, what was archived, and what nobody may delete. */
export function retentionRoutes({ get, post, put }: Api, service: Service): void {
  const { state, now } = service;
  const runOf = (id: string | undefined): Run =>
    state.retentionRuns.get(id ?? '') ?? refuse('retention.run_not_found');

  get('/platform/retention/policies', OPERATOR, async (): Promise<Policies> => {
    const { id: _, ...policy } = policyOf(state);
    return { global: { organizationId: null, ...policy }, storage: await archiveStorage(service) };
  });

  put('/platform/retention/policies', OPERATOR, ({ body }) => savePolicy(state, body));

  post('/platform/retention/dry-run', OPERATOR, (): RetentionReport => ({
    organizations: pharmaciesOf(state).map(({ id, legalName, tradeName }) => ({
      name: tradeName ?? legalName,
      cutoffDate: cutoffDate(service),
      dryRunOnly: policyOf(state).dryRunOnly,
      years: reportYears(service, id).map(reportedYear),
    })),
  }));

  get('/platform/retention/runs', OPERATOR, (): RetentionRunSummary[] =>
    state.retentionRuns.all().reverse().map(answer),
  );

  get('/platform/retention/runs/:id', OPERATOR, ({ params }): RetentionRun => answer(runOf(params.id)));

  post('/platform/retention/runs/:id/approve', OPERATOR, ({ params, body, user }): RetentionRun => {
    const run = runOf(params.id);
    const version = nextVersion(run, body);
    if (!mayApprove(run)) refuseState(run);
    const approvedAt = new Date(now()).toISOString();
    const approval = { approvedAt, approvedBy: user.id, attempts: 0 };
    return answer(state.retentionRuns.put({ ...run, ...approval, version, state: 'Approved' }));
  });

  post('/platform/retention/runs/:id/run', OPERATOR, async ({ params }) => {
    const run = runOf(params.id);
    if (!mayStart(run)) refuseState(run);
    await workAlone(state, () => executeRun(service, run));
  });

  post('/platform/retention/runs/:id/restore', RESTORER, ({ params, body }): Promise<RestoreRecord> => {
    const run = runOf(params.id);
    if ((body as { confirm?: unknown }).confirm !== true) refuse('validation_failed');
    return workAlone(state, () => restoreArchive(service, run));
  });

  get('/platform/retention/holds', OPERATOR, ({ language }) => allHolds(state, language));

  post('/platform/retention/holds', OPERATOR, ({ body }): LegalHold => placeHold(state, body));

  post('/platform/retention/holds/:id/release', OPERATOR, ({ params, body }): LegalHold =>
    releaseHold(state, params.id, body),
  );

  get('/retention', 'audit.view', ({ user: { organizationId }, language }): RetentionOverview => {
    const { yearsToKeep, dryRunOnly } = policyOf(state);
    const holds = holdsOn(state, organizationId, language);
    // Of several runs of a year the last one tells how it stands.
    const runs = new Map(
      state.retentionRuns.where({ organizationId }).map((run) => [run.financialYear, run]),
    );
    return {
      yearsToKeep,
      deletionEnabled: !dryRunOnly,
      holdReasons: [...new Set(holds.map(({ reason }) => reason))],
      runs: [...runs.values()]
        .sort((a, b) => b.financialYear - a.financialYear)
        .map(({ financialYear, code, state: stage, deleted, archivedAt }) => ({
          financialYear,
          code,
          state: stage,
          deleted: deleted ?? 0,
          archivedAt,
        })),
    };
  });

  function answer({ organizationId, ...run }: Run): RetentionRun & RetentionRunSummary {
    const { tradeName, legalName = '' } = state.organizations.get(organizationId) ?? {};
    return { ...run, organizationName: tradeName ?? legalName };
  }
}

function reportedYear({ run, tables }: ReportedYear): ReportYear {
  const { id: runId, version, code, financialYear, state } = run;
  const sumOf = (figure: 'selected' | 'wouldDelete' | 'held') =>
    tables.reduce((sum, table) => sum + table[figure], 0);
  return {
    runId,
    version,
    code,
    from: `${financialYear}-04-01`,
    to: `${financialYear + 1}-03-31`,
    state,
    selected: sumOf('selected'),
    wouldDelete: sumOf('wouldDelete'),
    held: sumOf('held'),
    tables,
  };
}

function refuseState({ state }: Run): never {
  return refuse('retention.run_not_approvable', { values: { state } });
}
