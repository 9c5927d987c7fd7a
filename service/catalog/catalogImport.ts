/*
 * Runs an import of a product list and keeps a history of those that went through. The request's
 * own details are checked first, then checkOrImport runs importProducts and says whether the rows
 * were saved, and at the end a record with the counts goes into state.catalogImports, which
 * listImports reads.
 */
import { randomUUID } from 'node:crypto';

import {
  latestFirst,
  type CatalogImportRequest,
  type CatalogImportResult,
  type CatalogImportSummary,
} from '@/features/catalog/imports/catalogImport';
import { optional } from '@/format/typed';
import type { Language } from '@/i18n/languages';

import { importProducts } from './importProducts';
import { checkOrImport } from '../imports/importRows';
import { ownRecords } from '../records/records';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

/** A product list that has filled the catalogue. */
export interface CatalogImport extends CatalogImportSummary {
  organizationId: string;
}

type Owner = Pick<CatalogImport, 'organizationId'>;

export function listImports({ catalogImports }: State, owner: Owner): CatalogImport[] {
  return ownRecords(catalogImports, owner).sort(latestFirst);
}

/** Imports a list and remembers that it did; a dry run only checks it. */
export function importCatalog(
  service: Service,
  owner: Owner,
  request: CatalogImportRequest & { dryRun: boolean },
  language: Language,
): CatalogImportResult {
  const { state, now } = service;
  // Both texts are checked before any row is touched, because a refusal after the import would
  // leave products without a history entry.
  const fileName =
    optional(request.fileName) ?? refuse('catalog_import.file_name_required', { field: 'fileName' });
  const sourceDescription =
    optional(request.sourceDescription) ??
    refuse('catalog_import.source_required', { field: 'sourceDescription' });

  const result = checkOrImport(service, request, () => importProducts(service, owner, request, language));
  // A dry run, or a list with faults, ends here: it answers its counts and errors but leaves no
  // trace in the history.
  if (!result.imported) return result;
  const { productsCreated, packsCreated, barcodesCreated } = result;
  state.catalogImports.put({
    id: randomUUID(),
    organizationId: owner.organizationId,
    fileName,
    sourceDescription,
    importedAt: new Date(now()).toISOString(),
    productsCreated,
    packsCreated,
    barcodesCreated,
  });
  return result;
}
