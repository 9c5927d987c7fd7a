import { randomUUID } from 'node:crypto';

import type { CatalogImportRequest } from '@/features/catalog/imports/catalogImport';
import { optional } from '@/format/typed';

import { importProducts } from './importProducts';
import { checkOrImport } from '../imports/importRows';
import { ownRecords } from '../records/ownRecords';
import type { Api } from '../server/api';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

export function catalogImportRoutes({ get, post }: Api, service: Service): void {
  const { state, now } = service;

  get('/catalog/imports', 'catalog.view', ({ user }) =>
    ownRecords(state.catalogImports, user).sort((a, b) => b.importedAt.localeCompare(a.importedAt)),
  );

  post('/catalog/imports', 'catalog.manage', ({ user, body, language }) => {
    const request = body as CatalogImportRequest & { dryRun: boolean };
    const fileName =
      optional(request.fileName) ?? refuse('catalog_import.file_name_required', { field: 'fileName' });
    const sourceDescription =
      optional(request.sourceDescription) ??
      refuse('catalog_import.source_required', { field: 'sourceDescription' });

    const result = checkOrImport(service, request, () => importProducts(state, user, request, language));
    if (!result.imported) return result;
    const { productsCreated, packsCreated, barcodesCreated } = result;
    state.catalogImports.put({
      id: randomUUID(),
      organizationId: user.organizationId,
      fileName,
      sourceDescription,
      importedAt: new Date(now()).toISOString(),
      productsCreated,
      packsCreated,
      barcodesCreated,
    });
    return result;
  });
}
