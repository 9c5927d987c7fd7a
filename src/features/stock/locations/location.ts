import type { ApiClient } from '@/api/createApiClient';

import type { LocationKind } from './kindTexts';

/** A place where a branch keeps stock: the store itself, a room, a rack, a shelf. */
export interface Location {
  id: string;
  name: string;
  code: string | null;
  kind: LocationKind;
  /** The location that it is in; null at the top. */
  parentId: string | null;
  /** Its name after those of the places that it lies in. */
  path: string;
  /** False once it is retired: it takes no new stock. */
  isActive: boolean;
  /** Where received goods go unless another place is chosen; each branch has one. */
  isDefaultReceiving: boolean;
  version: number;
}

/** The locations in use, or all that there ever were. */
export function fetchLocations(
  api: ApiClient,
  branchId: string,
  { includeInactive = false } = {},
): Promise<Location[]> {
  return api.get(`/api/v1/locations?branchId=${branchId}${includeInactive ? '&includeInactive=true' : ''}`);
}
