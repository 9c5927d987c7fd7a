/*
 * Reads and changes the profile of the signed-in user's own organization, found by the user's
 * `organizationId` and never by an id from the request.
 */
import type { OrganizationProfile } from '@/features/setup/organization/organizationProfile';

import { changeOrganization, type Organization } from './organization';
import { everywhere } from '../server/access';
import type { Api } from '../server/api';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

export function organizationRoutes({ get, put }: Api, { state }: Service): void {
  const own = (id: string) => state.organizations.get(id) ?? refuse('organization.not_found');
  // The version stays in the answer, since a change is sent back with it for `nextVersion`.
  const answer = ({ id: _, createdAt: __, ...profile }: Organization): OrganizationProfile => profile;

  get('/organization', 'signedIn', ({ user }) => answer(own(user.organizationId)));

  put('/organization', everywhere('settings.manage'), ({ user, body }) =>
    answer(changeOrganization(state, own(user.organizationId), body as OrganizationProfile)),
  );
}
