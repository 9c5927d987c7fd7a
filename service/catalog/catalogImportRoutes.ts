/*
 * Offers the import history to users with 'catalog.view' and the import itself to those with
 * 'catalog.manage', passing on the request's language so that faults can be worded in it.
 */
import type { CatalogImportRequest } from '@/features/catalog/imports/catalogImport';

import { importCatalog, listImports } from './catalogImport';
import type { Api } from '../server/api';
import type { Service } from '../server/service';

export function catalogImportRoutes({ get, post }: Api, service: Service): void {
  get('/catalog/imports', 'catalog.view', ({ user }) => listImports(service.state, user));

  post('/catalog/imports', 'catalog.manage', ({ user, body, language }) =>
    importCatalog(service, user, body as CatalogImportRequest & { dryRun: boolean }, language),
  );
}
