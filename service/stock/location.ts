import type { LocationKind } from '@/features/stock/locations/location';

import type { State } from '../records/state';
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

/** Where goods go back to: the place that they came from or, once that is out of use, where the branch receives. */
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
export function placesAround({ locations }: State, locationId: string | null): Location[] {
  const places: Location[] = [];
  for (let place = locations.get(locationId ?? ''); place; place = locations.get(place.parentId ?? '')) {
    places.push(place);
  }
  return places;
}
