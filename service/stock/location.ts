import type { State } from '../records/state';
import { refuse } from '../server/refuse';

export interface Location {
  id: string;
  branchId: string;
  version: number;
  name: string;
  code: string | null;
  kind: 'Store' | 'Room' | 'Warehouse' | 'Rack' | 'Shelf' | 'Bin' | 'Fridge';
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
