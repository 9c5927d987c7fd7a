import type { ApiClient } from '@/api/createApiClient';
import type { ImportProblem } from '@/devices/imports/importProblem';
import type { ImportStep } from '@/devices/imports/useCheckThenImport';

/** A product list that is sent to the server. */
export interface CatalogImportRequest {
  fileName: string;
  csv: string;
  /** Where the list comes from. */
  sourceDescription: string;
  /** Adds makers that aren't in the catalogue; else their rows are refused. */
  createManufacturers: boolean;
  /** Completes products that are in the catalogue; else their rows are refused. */
  fillBlanks?: boolean;
}

/** What an import has done; for a check, what it would do. */
export interface CatalogImportResult {
  imported: boolean;
  rowCount: number;
  productsCreated: number;
  productsFilled?: number;
  packsCreated: number;
  barcodesCreated: number;
  manufacturersCreated: number;
  /** With any of these nothing was saved. */
  errors: ImportProblem[];
  /** "Unchanged" for a row that changes nothing. */
  rows?: { action: string; fieldsFilled: number }[];
}

/** A list that was imported earlier. */
export interface CatalogImportSummary extends Pick<
  CatalogImportResult,
  'productsCreated' | 'packsCreated' | 'barcodesCreated'
> {
  id: string;
  fileName: string;
  sourceDescription: string;
  importedAt: string;
}

/** Only a list that was checked, has something in it and nothing to complain of. */
export function mayImport(checked: CatalogImportResult | null): checked is CatalogImportResult {
  return checked !== null && !checked.imported && checked.errors.length === 0 && checked.rowCount > 0;
}

export function latestFirst(one: CatalogImportSummary, other: CatalogImportSummary): number {
  return other.importedAt.localeCompare(one.importedAt);
}

/** What the server reads at once. */
export const LONGEST_CSV = 2_000_000;

/** A list of thousands of products takes its time. */
const TIMEOUT_MS = 120_000;

export function sendCatalogImport(
  api: ApiClient,
  request: CatalogImportRequest,
  { dryRun, idempotencyKey }: ImportStep,
): Promise<CatalogImportResult> {
  const options = { idempotencyKey, asks: dryRun, timeoutMs: TIMEOUT_MS };
  return api.post('/api/v1/catalog/imports', { ...request, dryRun }, options);
}

export function fetchCatalogImports(api: ApiClient): Promise<CatalogImportSummary[]> {
  return api.get('/api/v1/catalog/imports');
}
