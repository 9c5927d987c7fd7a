import type { ApiClient } from '@/api/createApiClient';

/** The kinds of locations with their icons, in the order in which they are offered. */
export const LOCATION_KIND_ICONS = {
  Store: 'store-outline',
  Room: 'door-open',
  Warehouse: 'warehouse',
  Rack: 'bookshelf',
  Shelf: 'bookshelf',
  Bin: 'tray',
  Fridge: 'fridge-outline',
} as const satisfies Record<string, string>;

export type LocationKind = keyof typeof LOCATION_KIND_ICONS;

export function kindIcon(kind: LocationKind): string {
  return LOCATION_KIND_ICONS[kind] ?? 'map-marker-outline';
}

/** A place where a branch keeps stock: the store itself, a room, a rack, a shelf. */
export interface Location {
  id: string;
  name: string;
  code: string | null;
  kind: LocationKind;
  /** The location that it is in; null at the top. */
  parentId: string | null;
  /** The place's name after the names of those that it lies in. */
  path: string;
  /** False once it is retired: it takes no new stock. */
  isActive: boolean;
  /** Where received goods go unless another place is chosen; each branch has one. */
  isDefaultReceiving: boolean;
  version: number;
}

export const LONGEST_NAME = 100;
export const LONGEST_CODE = 20;
/** How deep locations can lie inside each other: a bin on a shelf in a rack in a room. */
export const MOST_LEVELS = 6;

const CODE = /^[A-Z0-9/-]+$/i;

export function isLocationCode(code: string): boolean {
  return CODE.test(code) && code.length <= LONGEST_CODE;
}

/**
 * The first values of a new location. The first one of a branch is named `shopFloor`, a text in the user's
 * language.
 */
export function newLocation(
  locations: readonly Location[],
  shopFloor: string,
): Pick<Location, 'name' | 'kind'> {
  const isFirst = !locations.some(({ isActive }) => isActive);
  return isFirst ? { name: shopFloor, kind: 'Store' } : { name: '', kind: 'Shelf' };
}

/** The location where received goods go unless another one is chosen. */
export function receivingLocation(locations: readonly Location[]): Location | undefined {
  return locations.find(({ isDefaultReceiving }) => isDefaultReceiving);
}

/** The location of a branch that has a single one, so that nobody has to choose it. */
export function onlyLocation(locations: readonly Location[]): Location | undefined {
  return locations.length === 1 ? locations[0] : undefined;
}

/** Whether a location can be taken out of use. The one that receives goods can't before another one does. */
export function mayRetire({ isDefaultReceiving }: Pick<Location, 'isDefaultReceiving'>): boolean {
  return !isDefaultReceiving;
}

/** Compares two locations, to sort each one before those inside it. */
export function byPath(a: Location, b: Location): number {
  return a.path.localeCompare(b.path, 'en', { numeric: true });
}

/** Loads the locations in use, on request with the retired ones. */
export function fetchLocations(
  api: ApiClient,
  branchId: string,
  { includeInactive = false } = {},
): Promise<Location[]> {
  return api.get(`/api/v1/locations?branchId=${branchId}${includeInactive ? '&includeInactive=true' : ''}`);
}

/** The fields of a location that the user fills in. */
export type LocationInput = Pick<Location, 'name' | 'code' | 'kind' | 'parentId'>;

export function addLocation(
  api: ApiClient,
  branchId: string,
  input: LocationInput,
  idempotencyKey: string,
): Promise<true> {
  return api.send('POST', '/api/v1/locations', { branchId, ...input }, { idempotencyKey });
}

export function changeLocation(
  api: ApiClient,
  { id, version }: Location,
  input: LocationInput,
): Promise<true> {
  return api.send('PUT', `/api/v1/locations/${id}`, { ...input, version });
}

/** Lets a location receive goods, retires it, or takes it into use again. */
export function actOnLocation(
  api: ApiClient,
  { id }: Location,
  action: 'default-receiving' | 'deactivate' | 'activate',
  idempotencyKey: string,
): Promise<true> {
  return api.send('POST', `/api/v1/locations/${id}/${action}`, undefined, { idempotencyKey });
}

interface TreeLocation {
  location: Location;
  /** 0 at the top. */
  depth: number;
}

/**
 * The locations in use, each followed by those inside it. Those inside a retired one stand at the top level.
 */
export function locationTree(locations: readonly Location[]): TreeLocation[] {
  const inUse = locations.filter(({ isActive }) => isActive);
  const ids = new Set(inUse.map(({ id }) => id));
  const parentOf = ({ parentId }: Location) => (parentId && ids.has(parentId) ? parentId : null);
  const branchesOf = (parentId: string | null, depth: number): TreeLocation[] =>
    inUse
      .filter((location) => parentOf(location) === parentId)
      .sort((a, b) => a.name.localeCompare(b.name, undefined, { numeric: true }))
      .flatMap((location) => [{ location, depth }, ...branchesOf(location.id, depth + 1)]);
  return branchesOf(null, 0);
}
