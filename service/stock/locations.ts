/*
 * Serves the places of a branch and holds the rules that they keep. Places form a tree through
 * `parentId`. Adding and editing go through `checkLocation`, which refuses bad fields, names and
 * codes in use, and parents that would make a loop or too deep a tree. The other changes go
 * through `change`, which raises the version. A refusal has to come before the first `put`, so
 * that a refused request changes nothing.
 */
import { randomUUID } from 'node:crypto';

import { LOCATION_KIND_ICONS } from '@/features/stock/locations/kindTexts';
import type { Location as LocationAnswer } from '@/features/stock/locations/location';
import { optional } from '@/format/typed';

import { locationPath, placesAround, type Location } from './location';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { checkName } from '../server/checkName';
import { nextVersion } from '../server/nextVersion';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

type LocationRequest = Pick<Location, 'parentId' | 'name' | 'code' | 'kind'>;

const MAX_NAME_LENGTH = 100;
const MAX_CODE_LENGTH = 20;
const CODE = /^[A-Z0-9/-]+$/i;
const MAX_DEPTH = 6;

export function locationRoutes({ get, post, put }: Api, { state }: Service): void {
  const { locations, stock } = state;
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
    const checked = checkLocation(body as LocationRequest, branch.id);
    // Asked before the `put`, or the new place would count itself and no place would be the first.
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
    const checked = checkLocation(body as LocationRequest, location.branchId, location);
    return answer(locations.put({ ...location, ...checked, version }));
  });

  // These actions read no version from the request, unlike the PUT. Raising it here still makes an
  // edit that began earlier out of date.
  const change = (location: Location, changes: Partial<Location>) =>
    answer(locations.put({ ...location, ...changes, version: location.version + 1 }));

  post('/locations/:id/default-receiving', 'inventory.locations.manage', found, (location) => {
    if (!location.isActive) refuse('location.inactive');
    // Clears the old place before setting the new one. The other way round, the loop would find
    // the new one too and clear it again.
    for (const other of locations.where({ branchId: location.branchId, isDefaultReceiving: true })) {
      change(other, { isDefaultReceiving: false });
    }
    return change(location, { isDefaultReceiving: true });
  });

  post('/locations/:id/deactivate', 'inventory.locations.manage', found, (location) => {
    if (location.isDefaultReceiving) refuse('location.default_receiving');
    // Looks at the direct children that are active; those already out of use don't stand in the
    // way.
    if (locations.where({ parentId: location.id, isActive: true }).length > 0)
      refuse('location.has_children');
    if (stock.where({ locationId: location.id }).length > 0) refuse('location.has_stock');
    return change(location, { isActive: false });
  });

  post('/locations/:id/activate', 'inventory.locations.manage', found, (location) =>
    change(location, { isActive: true }),
  );

  function checkLocation(given: LocationRequest, branchId: string, edited?: Location): LocationRequest {
    const name = checkName(given.name, 'location', MAX_NAME_LENGTH);
    if (!Object.hasOwn(LOCATION_KIND_ICONS, given.kind)) refuse('location.kind_invalid', { field: 'kind' });
    const parentId = optional(given.parentId);
    const code = optional(given.code);
    if (parentId) checkParent(parentId, branchId, edited);

    // Places out of use are among the others, so they hold on to their names and codes. The edited
    // place is left out, or saving it with its name unchanged would be refused.
    const others = locations.where({ branchId }).filter(({ id }) => id !== edited?.id);
    // A name has to be unique within one parent only: two racks can each have a "Shelf 1". A code,
    // checked further down, has to be unique in the whole branch.
    if (others.some((other) => other.parentId === parentId && isSame(other.name, name))) {
      refuse('location.name_taken', { field: 'name', values: { locationName: name } });
    }
    if (code && !(CODE.test(code) && code.length <= MAX_CODE_LENGTH)) {
      refuse('location.code_invalid', { field: 'code', values: { codeMaxLength: MAX_CODE_LENGTH } });
    }
    if (code && others.some((other) => isSame(other.code, code))) {
      refuse('location.code_taken', { field: 'code', values: { code } });
    }
    return { name, code, kind: given.kind, parentId };
  }

  function checkParent(parentId: string, branchId: string, edited?: Location): void {
    // Runs from the parent outwards, so the first entry is the parent itself, and the length is
    // the level at which the parent lies.
    const around = placesAround(state, parentId);
    const [parent] = around;
    if (!parent) return refuse('location.parent_not_found');
    if (parent.branchId !== branchId) refuse('location.parent_other_branch');
    // A place may stay in a parent that has gone out of use, so that it can still be renamed
    // there. It can't be moved into one.
    if (!parent.isActive && parentId !== edited?.parentId) refuse('location.parent_inactive');
    // Finds both a place put into itself and one put into something that lies in it. Walking up
    // the parents and down the children ends only because no such loop is ever let in.
    if (edited && around.some(({ id }) => id === edited.id)) refuse('location.cycle');
    // Under a parent at level 3, a new place comes to 3 + 1 = 4. A rack with shelves takes 2
    // levels, so moving it there comes to 5.
    const depth = around.length + (edited ? levelsIn(edited.id) : 1);
    if (depth > MAX_DEPTH) refuse('location.too_deep', { values: { maxDepth: MAX_DEPTH } });
  }

  /** How many levels a location takes with all that lies in it. */
  function levelsIn(id: string): number {
    // The 0 is for a place with nothing in it, where Math.max would otherwise give -Infinity. A
    // rack with two plain shelves gives 1 + max(0, 1, 1) = 2.
    return 1 + Math.max(0, ...locations.where({ parentId: id }).map((inner) => levelsIn(inner.id)));
  }
}

function isSame(a: string | null, b: string): boolean {
  // A place without a code gives undefined on the left, which equals no text, so any number of
  // places can go without one.
  return a?.toLowerCase() === b.toLowerCase();
}
