import { randomUUID } from 'node:crypto';

import {
  isLocationCode,
  LOCATION_KIND_ICONS,
  LONGEST_CODE,
  LONGEST_NAME,
  mayRetire,
  MOST_LEVELS,
  type LocationInput,
  type LocationKind,
} from '@/features/stock/locations/location';
import { optional } from '@/format/typed';

import type { State } from '../records/state';
import { checkName } from '../server/checkName';
import { refuse } from '../server/refuse';

export interface Location {
  id: string;
  branchId: string;
  version: number;
  name: string;
  code: string | null;
  kind: LocationKind;
  parentId: string | null;
  isActive: boolean;
  isDefaultReceiving: boolean;
}

/** Adds a place to a branch. The first one is where the branch receives its goods. */
export function addLocation(state: State, branchId: string, given: LocationInput): Location {
  const checked = checkLocation(state, given, branchId);
  const isFirst = state.locations.where({ branchId, isActive: true }).length === 0;
  return state.locations.put({
    id: randomUUID(),
    branchId,
    version: 1,
    ...checked,
    isActive: true,
    isDefaultReceiving: isFirst,
  });
}

/** Makes a place the one where its branch receives its goods. */
export function receiveAt(state: State, location: Location): Location {
  if (!location.isActive) refuse('location.inactive');
  for (const other of state.locations.where({ branchId: location.branchId, isDefaultReceiving: true })) {
    changeLocation(state, other, { isDefaultReceiving: false });
  }
  return changeLocation(state, location, { isDefaultReceiving: true });
}

/** Takes a place out of use. Refused while something lies there or is received there. */
export function retireLocation(state: State, location: Location): Location {
  const { id } = location;
  if (!mayRetire(location)) refuse('location.default_receiving');
  if (state.locations.where({ parentId: id, isActive: true }).length > 0) refuse('location.has_children');
  if (state.stock.where({ locationId: id }).length > 0) refuse('location.has_stock');
  return changeLocation(state, location, { isActive: false });
}

export function changeLocation(
  { locations }: State,
  location: Location,
  changes: Partial<Location>,
): Location {
  return locations.put({ ...location, ...changes, version: location.version + 1 });
}

/** Checks what a request says about a place, and gives it as it is kept. */
export function checkLocation(
  state: State,
  given: LocationInput,
  branchId: string,
  edited?: Location,
): LocationInput {
  const name = checkName(given.name, 'location', LONGEST_NAME);
  if (!Object.hasOwn(LOCATION_KIND_ICONS, given.kind)) refuse('location.kind_invalid', { field: 'kind' });
  const parentId = optional(given.parentId);
  const code = optional(given.code);
  if (parentId) checkParent(state, parentId, branchId, edited);

  const others = state.locations.where({ branchId }).filter(({ id }) => id !== edited?.id);
  if (others.some((other) => other.parentId === parentId && isSame(other.name, name))) {
    refuse('location.name_taken', { field: 'name', values: { locationName: name } });
  }
  if (code && !isLocationCode(code)) {
    refuse('location.code_invalid', { field: 'code', values: { codeMaxLength: LONGEST_CODE } });
  }
  if (code && others.some((other) => isSame(other.code, code))) {
    refuse('location.code_taken', { field: 'code', values: { code } });
  }
  return { name, code, kind: given.kind, parentId };
}

function checkParent(state: State, parentId: string, branchId: string, edited?: Location): void {
  const around = placesAround(state, parentId);
  const [parent] = around;
  if (!parent) return refuse('location.parent_not_found');
  if (parent.branchId !== branchId) refuse('location.parent_other_branch');
  if (!parent.isActive && parentId !== edited?.parentId) {
    refuse('location.parent_inactive', { detail: 'Choose an active location to put it in.' });
  }
  if (edited && around.some(({ id }) => id === edited.id)) refuse('location.cycle');
  const depth = around.length + (edited ? levelsIn(state, edited.id) : 1);
  if (depth > MOST_LEVELS) refuse('location.too_deep', { values: { maxDepth: MOST_LEVELS } });
}

/** How many levels a location takes with all that lies in it. */
function levelsIn(state: State, id: string): number {
  const inner = state.locations.where({ parentId: id });
  return 1 + Math.max(0, ...inner.map((location) => levelsIn(state, location.id)));
}

function isSame(a: string | null, b: string): boolean {
  return a?.toLowerCase() === b.toLowerCase();
}

/**
 * The place to which goods go back: the one that they came from or, once that is out of use, the one where
 * the branch receives.
 */
export function placeToReturnTo({ locations }: State, locationId: string): Location {
  const place = locations.get(locationId) ?? refuse('stock.location_invalid');
  if (place.isActive) return place;
  const [receiving] = locations.where({ branchId: place.branchId, isActive: true, isDefaultReceiving: true });
  return receiving ?? refuse('stock.location_inactive', { values: { locationName: place.name } });
}

/** The location's name after those of the places that it lies in: two racks can each have a "Shelf 1". */
export function locationPath(state: State, locationId: string | null): string {
  return placesAround(state, locationId)
    .map(({ name }) => name)
    .reverse()
    .join(' › ');
}

/** The location and all that it lies in, from the inside out. */
function placesAround({ locations }: State, locationId: string | null): Location[] {
  const places: Location[] = [];
  for (let place = locations.get(locationId ?? ''); place; place = locations.get(place.parentId ?? '')) {
    places.push(place);
  }
  return places;
}
