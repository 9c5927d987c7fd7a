/*
 * Lists and adds the manufacturers of the user's organization. A new name passes through its
 * checks in order, from missing to too long to taken, and the first that fails ends the request,
 * so nothing is stored.
 */
import { randomUUID } from 'node:crypto';

import type { Manufacturer as ManufacturerAnswer } from '@/features/catalog/products/manufacturer';
import { optional } from '@/format/typed';

import { ownRecords } from '../records/ownRecords';
import type { Api } from '../server/api';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

export interface Manufacturer extends ManufacturerAnswer {
  organizationId: string;
}

const MAX_NAME_LENGTH = 200;

export function manufacturerRoutes({ get, post }: Api, { state }: Service): void {
  get('/catalog/manufacturers', 'catalog.view', ({ user }) =>
    ownRecords(state.manufacturers, user).sort((a, b) => a.name.localeCompare(b.name)),
  );

  post('/catalog/manufacturers', 'catalog.manage', ({ user, body }) => {
    const field = 'name';
    const name = optional((body as { name: string }).name) ?? refuse('manufacturer.name_required', { field });
    // Exactly 200 characters are accepted, 201 are refused.
    if (name.length > MAX_NAME_LENGTH) {
      refuse('manufacturer.name_too_long', { field, values: { maxLength: MAX_NAME_LENGTH } });
    }
    // Manufacturers out of use count too, since isActive isn't looked at. Nothing is awaited
    // between this check and the put, so two requests can't both get the same name.
    const isTaken = ownRecords(state.manufacturers, user).some(
      (other) => other.name.toLowerCase() === name.toLowerCase(),
    );
    if (isTaken) refuse('manufacturer.name_taken', { field });
    return state.manufacturers.put({
      id: randomUUID(),
      organizationId: user.organizationId,
      name,
      isActive: true,
    });
  });
}
