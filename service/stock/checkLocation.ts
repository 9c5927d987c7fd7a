/*
 * Decides whether a location may be kept as given and whether it may go out of use, reading the
 * state without changing it. For a request, its place in the tree is checked before its name and
 * code are compared with the branch's other locations. The values given back are the ones to keep.
 */
import { LOCATION_KIND_ICONS } from '@/features/stock/locations/location';
import { optional } from '@/format/typed';

import { placesAround, type Location } from './location';
import type { State } from '../records/state';
import { checkName } from '../server/checkName';
import { refuse } from '../server/refuse';

export type LocationRequest = Pick<Location, 'parentId' | 'name' | 'code' | 'kind'>;

const MAX_NAME_LENGTH = 100;
const MAX_CODE_LENGTH = 20;
const CODE = /^[A-Z0-9/-]+$/i;
const MAX_DEPTH = 6;

/** What is said about a location, as it is kept. */
export function checkLocation(
  state: State,
  given: LocationRequest,
  branchId: string,
  edited?: Location,
): LocationRequest {
  const name = checkName(given.name, 'location', MAX_NAME_LENGTH);
  if (!Object.hasOwn(LOCATION_KIND_ICONS, given.kind)) refuse('location.kind_invalid', { field: 'kind' });
  const parentId = optional(given.parentId);
  const code = optional(given.code);
  if (parentId) checkParent(state, parentId, branchId, edited);

  // The edited location is left out, or saving it unchanged would clash with itself. Inactive ones
  // still count. Names must differ within one parent, codes within the whole branch.
  const others = state.locations.where({ branchId }).filter(({ id }) => id !== edited?.id);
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

function checkParent(state: State, parentId: string, branchId: string, edited?: Location): void {
  const around = placesAround(state, parentId);
  const [parent] = around;
  if (!parent) return refuse('location.parent_not_found');
  if (parent.branchId !== branchId) refuse('location.parent_other_branch');
  // A location may stay in a parent that has gone out of use, so it can still be renamed there.
  if (!parent.isActive && parentId !== edited?.parentId) {
    refuse('location.parent_inactive', { detail: 'Choose an active location to put it in.' });
  }
  if (edited && around.some(({ id }) => id === edited.id)) refuse('location.cycle');
  // With a parent at level 4, a location with one level inside it takes 4 + 2 = 6 and passes; at
  // level 5 it makes 7.
  const depth = around.length + (edited ? levelsIn(state, edited.id) : 1);
  if (depth > MAX_DEPTH) refuse('location.too_deep', { values: { maxDepth: MAX_DEPTH } });
}

/** How many levels a location takes with all that lies in it. */
function levelsIn(state: State, id: string): number {
  const inner = state.locations.where({ parentId: id });
  // The 0 is for a location with nothing in it, which takes one level.
  return 1 + Math.max(0, ...inner.map((location) => levelsIn(state, location.id)));
}

function isSame(a: string | null, b: string): boolean {
  return a?.toLowerCase() === b.toLowerCase();
}

/** A location in which something lies, or is received, stays in use. */
export function checkUnused({ locations, stock }: State, { id, isDefaultReceiving }: Location): void {
  if (isDefaultReceiving) refuse('location.default_receiving');
  if (locations.where({ parentId: id, isActive: true }).length > 0) refuse('location.has_children');
  // bookStock removes a row that falls to zero, so a row here means goods.
  if (stock.where({ locationId: id }).length > 0) refuse('location.has_stock');
}
