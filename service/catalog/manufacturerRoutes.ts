/*
 * Connects the manufacturer list to HTTP: viewing and adding need different rights, the user
 * stands for the owning organization, and the name is checked in addManufacturer.
 */
import { addManufacturer, listManufacturers } from './manufacturer';
import type { Api } from '../server/api';
import type { Service } from '../server/service';

export function manufacturerRoutes({ get, post }: Api, { state }: Service): void {
  get('/catalog/manufacturers', 'catalog.view', ({ user }) => listManufacturers(state, user));

  post('/catalog/manufacturers', 'catalog.manage', ({ user, body }) =>
    addManufacturer(state, user, (body as { name: string }).name),
  );
}
