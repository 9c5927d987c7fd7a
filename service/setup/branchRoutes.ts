import type { Branch as BranchAnswer, BranchInput } from '@/features/setup/branches/branch';
import { todayIst } from '@/format/dates';

import {
  branchSummary,
  checkBranch,
  checkBranchCode,
  newBranch,
  setBranchActive,
  type Branch,
} from './branch';
import { registrationOf } from './gstRegistration';
import { readinessOf } from './readiness';
import { ownRecords } from '../records/records';
import { everywhere } from '../server/access';
import { activationRoutes } from '../server/activationRoutes';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { nextVersion } from '../server/nextVersion';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

export function branchRoutes({ get, post, put }: Api, { state, now }: Service): void {
  const branches = byId(state.branches, 'branch.not_found', ({ id }) => [id]);

  const answer = (branch: Branch): BranchAnswer => {
    const { organizationId: _organizationId, gstin: _gstin, ...rest } = branch;
    return { ...rest, gstRegistrationId: registrationOf(state, branch)?.id ?? null };
  };

  get('/branches', 'signedIn', ({ user, query }) =>
    ownRecords(state.branches, user)
      .filter(({ isActive }) => isActive || query.includeInactive === 'true')
      .map((branch) => branchSummary(state, branch, todayIst(now()))),
  );

  get('/branches/:id', 'signedIn', branches, answer);

  get('/branches/:id/readiness', 'settings.manage', branches, (branch, { language }) =>
    readinessOf(state, branch, {
      today: todayIst(now()),
      language,
    }),
  );

  post('/branches', everywhere('branches.manage'), ({ user: { organizationId }, body }) => {
    const given = body as BranchInput & { code: string };
    const code = checkBranchCode(state, organizationId, given.code);
    return answer(
      state.branches.put(newBranch({ organizationId, code, ...checkBranch(state, organizationId, given) })),
    );
  });

  put('/branches/:id', 'signedIn', branches, (branch, { may, body }) => {
    if (!may('branches.manage')) refuse('branch.outside_scope');
    const version = nextVersion(branch, body);
    const changes = checkBranch(state, branch.organizationId, body as BranchInput, branch);
    return answer(state.branches.put({ ...branch, ...changes, version }));
  });

  activationRoutes({ post }, '/branches', everywhere('branches.manage'), branches, (branch, isActive) =>
    answer(setBranchActive(state, branch, isActive)),
  );
}
