import type { ApiClient } from '@/api/createApiClient';
import { buildCsv, type BuiltCsv } from '@/devices/imports/columnMapping';
import type { ImportProblem } from '@/devices/imports/importProblem';

import type { ImportColumn } from './importColumns';
import { PRESCRIPTION_SCHEDULES, SCHEDULE_META } from '../products/schedules';

/** A product list that is sent to the server. */
export interface CatalogImportRequest {
  fileName: string;
  csv: string;
  /** Where the list comes from. */
  sourceDescription: string;
  /** Adds makers that aren't in the catalogue; else their rows are refused. */
  createManufacturers: boolean;
  /**
   * Completes products that are in the catalogue; else their rows are refused. A supplier's bill, whose packs keep
   * their names, leaves it out.
   */
  fillBlanks?: boolean;
}

/** What an import has done; for a check, what it would do. */
export interface CatalogImportResult {
  imported: boolean;
  rowCount: number;
  productsCreated: number;
  /** How many of them nobody needs a prescription for. */
  withoutPrescription?: number;
  productsFilled?: number;
  packsCreated: number;
  barcodesCreated: number;
  manufacturersCreated: number;
  /** With any of these nothing was saved. */
  errors: ImportProblem[];
  warnings?: ImportProblem[];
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

/** Whether a list can be imported: it was checked, has rows, and nothing is wrong with them. */
export function mayImport(checked: CatalogImportResult | null): checked is CatalogImportResult {
  return checked !== null && !checked.imported && checked.errors.length === 0 && checked.rowCount > 0;
}

export function latestFirst(one: CatalogImportSummary, other: CatalogImportSummary): number {
  return other.importedAt.localeCompare(one.importedAt);
}

/** The longest list, in letters, that the server reads at once. */
export const LONGEST_CSV = 2_000_000;

/** A list of thousands of products takes its time. */
const TIMEOUT_MS = 120_000;

export function sendCatalogImport(
  api: ApiClient,
  request: CatalogImportRequest,
  { dryRun }: { dryRun: boolean },
): Promise<CatalogImportResult> {
  const options = { asks: dryRun, timeoutMs: TIMEOUT_MS };
  return api.post('/api/v1/catalog/imports', { ...request, dryRun }, options);
}

export function fetchCatalogImports(api: ApiClient): Promise<CatalogImportSummary[]> {
  return api.get('/api/v1/catalog/imports');
}

/** A product of a supplier's bill that isn't in the catalogue yet, as the user has completed it. */
export interface NewProductProposal {
  key: string;
  name: string;
  hsn: string;
  /** Empty until it is chosen. */
  schedule: string;
  prescription: boolean;
  baseUnit: string;
  packs: {
    name: string;
    /** How many base units are in the pack, in digits. */
    units: string;
    /** The item's line in the bill's file. */
    line: number;
  }[];
}

interface NewProductsCsv extends Pick<BuiltCsv, 'csv' | 'lines'> {
  /** The proposals by the lines of the file. */
  keys: Record<number, string>;
}

const COLUMNS: ImportColumn[] = [
  'product_name',
  'hsn_code',
  'schedule',
  'requires_prescription',
  'base_unit',
  'pack_name',
  'units_per_pack',
];

/** Each pack's cells stand in the order of the columns. */
const MAPPING = Object.fromEntries(COLUMNS.map((column, from) => [column, { from }]));

/**
 * Turns completed proposals into a list to import. Fails when a product has no schedule, since none may be
 * taken for a harmless one.
 */
export function buildNewProductsCsv(proposals: readonly NewProductProposal[]): NewProductsCsv {
  const packs = proposals.flatMap((proposal) => {
    const { key, name, hsn, schedule, baseUnit } = proposal;
    if (!Object.hasOwn(SCHEDULE_META, schedule)) throw new Error(`No schedule chosen for ${name}.`);
    const needsPrescription = proposal.prescription || PRESCRIPTION_SCHEDULES.includes(schedule);
    const product = [name, hsn, schedule, needsPrescription ? 'yes' : 'no', baseUnit];
    return proposal.packs.map((pack) => ({
      key,
      line: pack.line,
      fields: [...product, pack.name, pack.units],
    }));
  });
  const { csv, lines } = buildCsv(packs, COLUMNS, MAPPING);
  return { csv, lines, keys: Object.fromEntries(packs.map(({ key }, index) => [index + 2, key])) };
}
