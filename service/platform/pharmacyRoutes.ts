import type { PlatformCustomer } from '@/features/platform/pharmacies/platformCustomer';

import { allPharmacies, blockPharmacy, openPharmacy, unblockPharmacy } from './pharmacy';
import { everywhere } from '../server/access';
import type { Api } from '../server/api';
import type { Service } from '../server/service';

const OPERATOR = everywhere('platform.organizations.manage');

/** For those who run the service: every pharmacy with what it uses, new ones, and who may not come in. */
export function pharmacyRoutes({ get, post }: Api, service: Service): void {
  get('/platform/customers', OPERATOR, (): PlatformCustomer[] => allPharmacies(service));

  post('/platform/organizations', OPERATOR, ({ body }) => openPharmacy(service, body));

  post('/platform/organizations/:id/block', OPERATOR, ({ params, body }) =>
    blockPharmacy(service, params.id, body),
  );

  post('/platform/organizations/:id/unblock', OPERATOR, ({ params }) => unblockPharmacy(service, params.id));
}
