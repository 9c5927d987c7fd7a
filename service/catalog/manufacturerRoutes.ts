import { byName } from '@/features/catalog/products/manufacturer';

import { addManufacturer } from './manufacturer';
import { ownRecords } from '../records/records';
import type { Api } from '../server/api';
import type { Service } from '../server/service';

export function manufacturerRoutes({ get, post }: Api, { state }: Service): void {
  get('/catalog/manufacturers', 'catalog.view', ({ user }) =>
    ownRecords(state.manufacturers, user).sort(byName),
  );

  post('/catalog/manufacturers', 'catalog.manage', ({ user, body }) =>
    addManufacturer(state, user, (body as { name: string }).name),
  );
}
