/*
 * Serves the places of a branch: listing, adding, editing, choosing where goods are received, and
 * taking places in and out of use. Rules and changes are left to './location'. Each route ends in
 * `answer`, which adds the full path to the place as it is kept.
 */
import {
  byPath,
  type Location as LocationAnswer,
  type LocationInput,
} from '@/features/stock/locations/location';

import {
  addLocation,
  changeLocation,
  checkLocation,
  locationPath,
  receiveAt,
  retireLocation,
  type Location,
} from './location';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { nextVersion } from '../server/nextVersion';
import type { Service } from '../server/service';

export function locationRoutes({ get, post, put }: Api, { state }: Service): void {
  const { locations } = state;
  const found = byId(locations, 'location.not_found');
  // The path is worked out for each answer and not kept, so renaming a rack shows at once in the
  // paths of its shelves.
  const answer = (location: Location): LocationAnswer => ({
    ...location,
    path: locationPath(state, location.id),
  });

  // Sorting has to come after `answer`, because a place has no path before that.
  get('/locations', 'inventory.view', ({ branch, query }) =>
    locations
      .where({ branchId: branch.id })
      .filter(({ isActive }) => isActive || query.includeInactive === 'true')
      .map(answer)
      .sort(byPath),
  );

  post('/locations', 'inventory.locations.manage', ({ branch, body }) =>
    answer(addLocation(state, branch.id, body as LocationInput)),
  );

  put('/locations/:id', 'inventory.locations.manage', found, (location, { body }) => {
    const version = nextVersion(location, body);
    // The place itself is passed along so that it isn't compared with its own name and code, and
    // so that it can't be put inside itself.
    const checked = checkLocation(state, body as LocationInput, location.branchId, location);
    return answer(locations.put({ ...location, ...checked, version }));
  });

  post('/locations/:id/default-receiving', 'inventory.locations.manage', found, (location) =>
    answer(receiveAt(state, location)),
  );

  post('/locations/:id/deactivate', 'inventory.locations.manage', found, (location) =>
    answer(retireLocation(state, location)),
  );

  post('/locations/:id/activate', 'inventory.locations.manage', found, (location) =>
    answer(changeLocation(state, location, { isActive: true })),
  );
}
