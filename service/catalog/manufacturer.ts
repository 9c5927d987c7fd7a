import { randomUUID } from 'node:crypto';

import { byName, type Manufacturer as ManufacturerAnswer } from '@/features/catalog/products/manufacturer';

import { ownRecord, ownRecords } from '../records/records';
import type { State } from '../records/state';
import { checkName } from '../server/checkName';
import { refuse } from '../server/refuse';

export interface Manufacturer extends ManufacturerAnswer {
  organizationId: string;
}

type Owner = Pick<Manufacturer, 'organizationId'>;

export function listManufacturers({ manufacturers }: State, owner: Owner): Manufacturer[] {
  return ownRecords(manufacturers, owner).sort(byName);
}

/** Adds a manufacturer. A name that somebody has already, in capitals or not, is refused. */
export function addManufacturer({ manufacturers }: State, owner: Owner, typed: string): Manufacturer {
  const name = checkName(typed, 'manufacturer');
  const isTaken = ownRecords(manufacturers, owner).some(
    (other) => other.name.toLowerCase() === name.toLowerCase(),
  );
  if (isTaken) refuse('manufacturer.name_taken', { field: 'name' });
  return manufacturers.put(newManufacturer(owner, name));
}

export function newManufacturer({ organizationId }: Owner, name: string): Manufacturer {
  return { id: randomUUID(), organizationId, name, isActive: true };
}

/** The id and name of a manufacturer, as its products keep them; refuses one that is unknown or out of use. */
export function checkMaker({ manufacturers }: State, owner: Owner, id: string | null) {
  if (!id) return { manufacturerId: null, manufacturerName: null };
  const field = 'manufacturerId';
  const { name, isActive } =
    ownRecord(manufacturers, owner, id) ?? refuse('manufacturer.not_found', { field });
  if (!isActive) refuse('manufacturer.inactive', { field });
  return { manufacturerId: id, manufacturerName: name };
}
