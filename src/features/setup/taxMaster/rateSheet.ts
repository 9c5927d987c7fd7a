import type { ApiClient } from '@/api/createApiClient';
import { buildCsv, type BuiltCsv } from '@/devices/imports/buildCsv';
import { autoMapColumns, type ColumnMapping } from '@/devices/imports/columnMapping';
import type { ImportProblem } from '@/devices/imports/importProblem';
import type { Unreadable } from '@/devices/imports/parseCsv';
import { readTable, type CsvTable } from '@/devices/imports/readTable';
import type { ImportStep } from '@/devices/imports/useCheckThenImport';
import { labelTable } from '@/i18n/labelTable';
import { t } from '@/i18n/translate';

/** The columns that the server reads, each with what rate sheets call it, in compact form. */
const COLUMNS = {
  hsn_code: ['hsn', 'hsncode', 'hsnsac', 'hsnno', 'hsnsaccode', 'code'],
  description: ['description', 'desc', 'heading', 'itemdescription', 'item'],
  gst_rate: [
    'gst',
    'gstrate',
    'gstpercent',
    'rate',
    'ratepercent',
    'tax',
    'taxrate',
    'taxpercent',
    'igst',
    'igstrate',
  ],
  effective_from: ['effectivefrom', 'effectivedate', 'wef', 'from', 'fromdate', 'validfrom'],
  treatment: ['treatment', 'taxability', 'gsttreatment'],
  cess: ['cess', 'cessrate', 'cesspercent'],
  effective_to: ['effectiveto', 'to', 'todate', 'validto', 'validtill'],
  source_reference: ['sourcereference', 'source', 'notification', 'notificationno', 'reference'],
};

export type HsnColumn = keyof typeof COLUMNS;

export const HSN_COLUMNS = Object.keys(COLUMNS) as HsnColumn[];

export const HSN_REQUIRED: readonly HsnColumn[] = ['hsn_code', 'gst_rate', 'effective_from'];

export const HSN_COLUMN_LABELS = labelTable(HSN_COLUMNS, (column) => `setup.hsnImport.columns.${column}`);

export function autoMapHsn(headers: readonly string[]): ColumnMapping {
  return autoMapColumns(headers, HSN_COLUMNS, COLUMNS);
}

export function readRateSheet(text: string): CsvTable | Unreadable {
  return readTable(text, t('setup.hsnImport.needsHeader'));
}

export function buildRateSheet({ rows }: CsvTable, mapping: ColumnMapping): BuiltCsv {
  return buildCsv(rows, HSN_COLUMNS, mapping);
}

export interface HsnImportRequest {
  fileName: string;
  csv: string;
  /** Where the rates come from. */
  sourceDescription: string;
  verifiedBy: string;
  verifiedOn: string;
}

/** What an import has done; for a check, what it would do. */
export interface HsnImportResult {
  imported: boolean;
  rowCount: number;
  hsnCodesCreated: number;
  rulesCreated: number;
  /** Rows whose code has this very rate already. */
  rowsUnchanged: number;
  /** With any of these nothing was saved. */
  errors: ImportProblem[];
  warnings?: ImportProblem[];
}

/** What the server reads at once. */
export const LONGEST_CSV = 1_000_000;

/** A sheet of thousands of codes takes its time. */
const TIMEOUT_MS = 120_000;

export function sendRateSheet(
  api: ApiClient,
  request: HsnImportRequest,
  { dryRun, idempotencyKey }: ImportStep,
): Promise<HsnImportResult> {
  const options = { idempotencyKey, asks: dryRun, timeoutMs: TIMEOUT_MS };
  return api.post('/api/v1/tax/hsn/imports', { ...request, dryRun }, options);
}
