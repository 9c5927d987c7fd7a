import { randomUUID } from 'node:crypto';

import { ownRecords } from '../records/ownRecords';
import type { Api } from '../server/api';
import { checkName } from '../server/checkName';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

export function manufacturerRoutes({ get, post }: Api, { state }: Service): void {
  get('/catalog/manufacturers', 'catalog.view', ({ user }) =>
    ownRecords(state.manufacturers, user).sort((a, b) => a.name.localeCompare(b.name)),
  );

  post('/catalog/manufacturers', 'catalog.manage', ({ user, body }) => {
    const name = checkName((body as { name: string }).name, 'manufacturer');
    const isTaken = ownRecords(state.manufacturers, user).some(
      (other) => other.name.toLowerCase() === name.toLowerCase(),
    );
    if (isTaken) refuse('manufacturer.name_taken', { field: 'name' });
    return state.manufacturers.put({
      id: randomUUID(),
      organizationId: user.organizationId,
      name,
      isActive: true,
    });
  });
}
