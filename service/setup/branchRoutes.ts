/*
 * Connects the branch addresses of the API to the functions that check and store branches. Each
 * route names the permission it needs, and those for a single branch find it through `byId` first.
 * Answers with one branch go through `shown`, while the list uses summaries.
 */
import type { BranchInput } from '@/features/setup/branches/branch';
import { todayIst } from '@/format/dates';

import { addBranch, branchSummary, changeBranch, setBranchActive, shownBranch, type Branch } from './branch';
import { readinessOf } from './readiness';
import { ownRecords } from '../records/records';
import { everywhere } from '../server/access';
import { activationRoutes } from '../server/activationRoutes';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

export function branchRoutes({ get, post, put }: Api, { state, now }: Service): void {
  const branches = byId(state.branches, 'branch.not_found', ({ id }) => [id]);

  const shown = (branch: Branch) => shownBranch(state, branch);

  get('/branches', 'signedIn', ({ user, query }) =>
    ownRecords(state.branches, user)
      .filter(({ isActive }) => isActive || query.includeInactive === 'true')
      .map((branch) => branchSummary(state, branch, todayIst(now()))),
  );

  get('/branches/:id', 'signedIn', branches, shown);

  // Needs a settings permission, unlike reading the branch itself.
  get('/branches/:id/readiness', 'settings.manage', branches, (branch, { language }) =>
    readinessOf(state, branch, { today: todayIst(now()), language }),
  );

  post('/branches', everywhere('branches.manage'), ({ user, body }) =>
    shown(addBranch(state, user.organizationId, body as BranchInput & { code: string })),
  );

  // Any signed-in user gets this far, and the permission is then asked for the branch in question.
  // Someone who manages only one branch can so edit that one, and gets 'branch.outside_scope' for
  // another.
  put('/branches/:id', 'signedIn', branches, (branch, { may, body }) => {
    if (!may('branches.manage')) refuse('branch.outside_scope');
    return shown(changeBranch(state, branch, body as BranchInput));
  });

  // Opening and closing share one handler, which is told by `isActive` which of the two was asked
  // for.
  activationRoutes({ post }, '/branches', everywhere('branches.manage'), branches, (branch, isActive) =>
    shown(setBranchActive(state, branch, isActive)),
  );
}
