import type { Access } from './access';
import type { Api } from './api';
import type { ById } from './byId';

/** Adds "…/:id/activate" and "…/:id/deactivate" for records that can be switched off and on. */
export function activationRoutes<Row extends { id: string }>(
  { post }: Pick<Api, 'post'>,
  path: string,
  who: Access,
  found: ById<Row>,
  setActive: (record: Row, isActive: boolean) => unknown,
): void {
  post(`${path}/:id/activate`, who, found, (record) => setActive(record, true));
  post(`${path}/:id/deactivate`, who, found, (record) => setActive(record, false));
}
