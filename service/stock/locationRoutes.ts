import { randomUUID } from 'node:crypto';

import type { Location as LocationAnswer } from '@/features/stock/locations/location';

import { checkLocation, checkUnused, type LocationRequest } from './checkLocation';
import { locationPath, type Location } from './location';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { nextVersion } from '../server/nextVersion';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

export function locationRoutes({ get, post, put }: Api, { state }: Service): void {
  const { locations } = state;
  const found = byId(locations, 'location.not_found');
  const answer = (location: Location): LocationAnswer => ({
    ...location,
    path: locationPath(state, location.id),
  });

  get('/locations', 'inventory.view', ({ branch, query }) =>
    locations
      .where({ branchId: branch.id })
      .filter(({ isActive }) => isActive || query.includeInactive === 'true')
      .map(answer)
      .sort((a, b) => a.path.localeCompare(b.path, 'en', { numeric: true })),
  );

  post('/locations', 'inventory.locations.manage', ({ branch, body }) => {
    const checked = checkLocation(state, body as LocationRequest, branch.id);
    const isFirst = locations.where({ branchId: branch.id, isActive: true }).length === 0;
    const id = randomUUID();
    return answer(
      locations.put({
        id,
        branchId: branch.id,
        version: 1,
        ...checked,
        isActive: true,
        isDefaultReceiving: isFirst,
      }),
    );
  });

  put('/locations/:id', 'inventory.locations.manage', found, (location, { body }) => {
    const version = nextVersion(location, body);
    const checked = checkLocation(state, body as LocationRequest, location.branchId, location);
    return answer(locations.put({ ...location, ...checked, version }));
  });

  const change = (location: Location, changes: Partial<Location>) =>
    answer(locations.put({ ...location, ...changes, version: location.version + 1 }));

  post('/locations/:id/default-receiving', 'inventory.locations.manage', found, (location) => {
    if (!location.isActive) refuse('location.inactive');
    for (const other of locations.where({ branchId: location.branchId, isDefaultReceiving: true })) {
      change(other, { isDefaultReceiving: false });
    }
    return change(location, { isDefaultReceiving: true });
  });

  post('/locations/:id/deactivate', 'inventory.locations.manage', found, (location) => {
    checkUnused(state, location);
    return change(location, { isActive: false });
  });

  post('/locations/:id/activate', 'inventory.locations.manage', found, (location) =>
    change(location, { isActive: true }),
  );
}
