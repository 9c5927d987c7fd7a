import { OWNER_FIELDS, type Pharmacy } from '@/features/platform/pharmacies/pharmacy';
import { usernameOf } from '@/features/staff/user';

import { allPharmacies, blockPharmacy, pharmacyOf } from './pharmacy';
import { everywhere } from '../server/access';
import type { Api } from '../server/api';
import { requiredTexts } from '../server/checkName';
import type { Service } from '../server/service';
import { checkPharmacy, createPharmacy } from '../setup/createPharmacy';
import { checkNewPassword, hashPassword } from '../staff/passwords';
import { checkUsername } from '../staff/user';

const OPERATOR = everywhere('platform.organizations.manage');

/** For those who run the service: every pharmacy with what it uses, new ones, and who may not come in. */
export function pharmacyRoutes({ get, post }: Api, service: Service): void {
  const { state, now } = service;

  get('/platform/customers', OPERATOR, (): Pharmacy[] => allPharmacies(service));

  post('/platform/organizations', OPERATOR, async ({ body }) => {
    const { adminUsername, adminDisplayName, adminPassword } = requiredTexts(body, ...OWNER_FIELDS);
    const password = await hashPassword(adminPassword);
    const pharmacy = checkPharmacy(state, body);
    const username = usernameOf(adminUsername);
    checkUsername(state, username, 'adminUsername');
    checkNewPassword(adminPassword, username, 'adminPassword');
    createPharmacy(state, now(), {
      ...pharmacy,
      owner: { username, displayName: adminDisplayName.trim(), password, mustChangePassword: true },
    });
  });

  post('/platform/organizations/:id/block', OPERATOR, ({ params, body }) => {
    const pharmacy = pharmacyOf(state, params.id);
    blockPharmacy(service, pharmacy, requiredTexts(body, 'message').message);
  });

  post('/platform/organizations/:id/unblock', OPERATOR, ({ params }) =>
    state.blocks.remove(pharmacyOf(state, params.id).id),
  );
}
