import type { ApiClient } from '@/api/createApiClient';
import {
  autoMapColumns,
  buildCsv,
  missingColumns,
  type BuiltCsv,
  type ColumnMapping,
} from '@/devices/imports/columnMapping';
import { readTable, type CsvTable, type Unreadable } from '@/devices/imports/csvTable';
import type { ImportProblem } from '@/devices/imports/importProblem';
import { isIsoDate } from '@/format/dates';
import { labelTable } from '@/i18n/labelTable';
import { message, type Message } from '@/i18n/message';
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

/** Whether a column can have one value for all rows. A sheet often says its day only in its title. */
export function isSameInAllRows(column: HsnColumn): boolean {
  return column !== 'hsn_code' && column !== 'description';
}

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

/** The source of a rate sheet, and who checked it when. */
export interface SheetOrigin {
  sourceDescription: string;
  verifiedBy: string;
  verifiedOn: string;
}

export function newSheetOrigin(today: string): SheetOrigin {
  return { sourceDescription: '', verifiedBy: '', verifiedOn: today };
}

export interface HsnImportRequest extends SheetOrigin {
  fileName: string;
  csv: string;
}

/** What the server reads at once. */
const LONGEST_CSV = 1_000_000;

/** The first thing that is missing before the server can look at a sheet of GST rates. */
export function missingIn(
  mapping: ColumnMapping,
  { csv, sourceDescription, verifiedBy, verifiedOn }: HsnImportRequest,
  today: string,
): Message {
  const columns = missingColumns(mapping, HSN_REQUIRED).map(
    (column) => HSN_COLUMN_LABELS[column as HsnColumn],
  );
  if (columns.length > 0) return message('setup.hsnImport.chooseColumns', { columns: columns.join(', ') });
  if (!sourceDescription || !verifiedBy) return message('setup.hsnImport.needSource');
  if (!isIsoDate(verifiedOn) || verifiedOn > today) return message('setup.hsnImport.needDate');
  return csv.length > LONGEST_CSV ? message('setup.hsnImport.tooLarge') : null;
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

/** A sheet of thousands of codes takes its time. */
const TIMEOUT_MS = 120_000;

export function sendRateSheet(
  api: ApiClient,
  request: HsnImportRequest,
  { dryRun }: { dryRun: boolean },
): Promise<HsnImportResult> {
  const options = { asks: dryRun, timeoutMs: TIMEOUT_MS };
  return api.post('/api/v1/tax/hsn/imports', { ...request, dryRun }, options);
}
