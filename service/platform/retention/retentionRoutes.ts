/*
 * Connects the HTTP paths for record retention to the functions that do the work, keeping little
 * logic of its own. Reports create the runs in the shared state; a run is then looked up by its id
 * to be shown, approved, started or restored from. Restoring asks for a permission of its own,
 * apart from the one for the other platform paths.
 */
import type { LegalHold } from '@/features/platform/retention/legalHold';
import type { Policies, RetentionOverview } from '@/features/platform/retention/retentionPolicy';
import type {
  RestoreRecord,
  RetentionReport,
  RetentionRun,
  RetentionRunSummary,
} from '@/features/platform/retention/retentionRun';

import { archiveStorage } from './archive';
import { startRestore, startRun } from './executeRun';
import { allHolds, placeHold, releaseHold } from './legalHold';
import { policyOf, savePolicy } from './retentionPolicy';
import { allRuns, approveRun, overviewFor, reportAll, type Run } from './retentionRun';
import { everywhere } from '../../server/access';
import type { Api } from '../../server/api';
import { refuse } from '../../server/refuse';
import type { Service } from '../../server/service';

const OPERATOR = everywhere('platform.retention.run');
const RESTORER = everywhere('platform.retention.restore');

/** Old years of all pharmacies: what is kept how long, what was archived, and what nobody may delete. */
export function retentionRoutes({ get, post, put }: Api, service: Service): void {
  const { state } = service;
  // An unknown id ends in a refusal here, so the handlers that use this can rely on a stored run.
  const runOf = (id: string | undefined): Run =>
    state.retentionRuns.get(id ?? '') ?? refuse('retention.run_not_found');

  get('/platform/retention/policies', OPERATOR, async (): Promise<Policies> => {
    // The policy's own id is dropped, because the answer presents it as the global one, with a
    // null organizationId.
    const { id: _, ...policy } = policyOf(state);
    return { global: { organizationId: null, ...policy }, storage: await archiveStorage(service) };
  });

  put('/platform/retention/policies', OPERATOR, ({ body }) => savePolicy(state, body));

  // This writes as well as counts: a year whose run is still open gets its version raised, say
  // from 3 to 4, so figures shown earlier are out of date for approval.
  post('/platform/retention/dry-run', OPERATOR, (): RetentionReport => reportAll(service));

  get('/platform/retention/runs', OPERATOR, (): RetentionRunSummary[] => allRuns(state).map(answer));

  get('/platform/retention/runs/:id', OPERATOR, ({ params }): RetentionRun => answer(runOf(params.id)));

  // The approver is taken from the signed-in user, not from the body.
  post('/platform/retention/runs/:id/approve', OPERATOR, ({ params, body, user }): RetentionRun =>
    answer(approveRun(service, runOf(params.id), body, user.id)),
  );

  post('/platform/retention/runs/:id/run', OPERATOR, ({ params }) => startRun(service, runOf(params.id)));

  post('/platform/retention/runs/:id/restore', RESTORER, ({ params, body }): Promise<RestoreRecord> =>
    startRestore(service, runOf(params.id), body),
  );

  get('/platform/retention/holds', OPERATOR, ({ language }) => allHolds(state, language));

  post('/platform/retention/holds', OPERATOR, ({ body }): LegalHold => placeHold(service, body));

  post('/platform/retention/holds/:id/release', OPERATOR, ({ params, body }): LegalHold =>
    releaseHold(state, params.id, body),
  );

  // The organization comes from the user, so the request cannot choose another pharmacy.
  get('/retention', 'audit.view', ({ user, language }): RetentionOverview =>
    overviewFor(state, user.organizationId, language),
  );

  // Swaps the organizationId for a readable name: the trade name, else the legal name, and an
  // empty text if the organization is not found.
  function answer({ organizationId, ...run }: Run): RetentionRun & RetentionRunSummary {
    const { tradeName, legalName = '' } = state.organizations.get(organizationId) ?? {};
    return { ...run, organizationName: tradeName ?? legalName };
  }
}
