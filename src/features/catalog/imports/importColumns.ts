import {
  autoMapColumns,
  buildCsv,
  mappedCell,
  missingColumns,
  type BuiltCsv,
  type ColumnMapping,
} from '@/devices/imports/columnMapping';
import { readTable, type CsvRecord, type CsvTable, type Unreadable } from '@/devices/imports/csvTable';
import type { ImportProblem } from '@/devices/imports/importProblem';
import { labelTable } from '@/i18n/labelTable';
import { t } from '@/i18n/translate';

import { unitsFromPack, writtenUnits } from './packSizes';
import { BASE_UNITS, baseUnitFrom } from '../products/baseUnits';
import { DOSAGE_FORM_ICONS } from '../products/dosageForms';
import { STORAGE_META } from '../products/storage';

interface Column {
  /** What suppliers call the column, in compact form; the first of these that a file has counts. */
  names: string[];
  required?: boolean;
  /** Whether no cell of the column may stay empty. */
  isNeeded?: boolean;
  /** Lets every row have the same value: any text, or one of these. */
  fixed?: 'typed' | readonly string[];
  /** Whether the values can be worked out from other columns. */
  derivable?: boolean;
}

const YES_NO = ['yes', 'no'];

/** The columns of a product list as the server reads them, one row a pack. */
const COLUMNS = {
  product_name: {
    names: [
      'itemname',
      'item',
      'product',
      'productname',
      'description',
      'itemdescription',
      'productdescription',
      'medicinename',
      'medicine',
      'brandname',
      'name',
    ],
    required: true,
  },
  generic_name: { names: ['generic', 'genericname', 'molecule'] },
  composition: {
    names: ['composition', 'salt', 'saltname', 'saltcomposition', 'contents', 'content', 'ingredients'],
  },
  dosage_form: { names: ['dosageform', 'form', 'formulation'], fixed: Object.keys(DOSAGE_FORM_ICONS) },
  manufacturer: {
    names: ['mfr', 'mfrname', 'mfg', 'company', 'companyname', 'manufacturer', 'manufacturername', 'make'],
    fixed: 'typed',
  },
  hsn_code: { names: ['hsn', 'hsncode', 'hsnsac', 'hsnno', 'hsnsaccode'], fixed: 'typed' },
  schedule: {
    names: ['schedule', 'drugschedule'],
    // An empty cell doesn't say that a medicine may be sold without a doctor.
    isNeeded: true,
    fixed: ['None', 'G', 'H', 'H1', 'X'],
  },
  requires_prescription: { names: ['rx', 'rxrequired', 'prescription'], fixed: YES_NO },
  base_unit: {
    names: ['unit', 'uom', 'baseunit'],
    required: true,
    fixed: BASE_UNITS,
    derivable: true,
  },
  allow_loose_sale: { names: ['loose', 'loosesale'], fixed: YES_NO },
  storage: { names: ['storage', 'storagecondition'], fixed: Object.keys(STORAGE_META) },
  pack_name: {
    names: ['pack', 'packing', 'packsize', 'packaging', 'packname'],
    required: true,
    fixed: 'typed',
  },
  units_per_pack: {
    names: ['unitsperpack', 'qtyperpack', 'perpack', 'conversion'],
    required: true,
    fixed: 'typed',
    derivable: true,
  },
  default_pack: { names: ['defaultpack'], fixed: YES_NO },
  barcode: { names: ['barcode', 'ean', 'ean13', 'gtin', 'upc', 'barcodeno'] },
  barcode_kind: { names: ['barcodekind'], fixed: ['Gtin', 'Internal'] },
  notes: { names: ['notes', 'remarks', 'remark'] },
  shelf_code: { names: ['shelfcode', 'shelf', 'rack', 'rackno', 'bin'], fixed: 'typed' },
  default_discount: { names: ['defaultdiscount', 'salediscount', 'customerdiscount'], fixed: 'typed' },
} as const satisfies Record<string, Column>;

export type ImportColumn = keyof typeof COLUMNS;

const IMPORT_COLUMNS = Object.keys(COLUMNS) as ImportColumn[];

export const REQUIRED_COLUMNS = IMPORT_COLUMNS.filter((column) => columnOf(column).required);

export const OTHER_COLUMNS = IMPORT_COLUMNS.filter((column) => !REQUIRED_COLUMNS.includes(column));

export const COLUMN_LABELS = labelTable(IMPORT_COLUMNS, (column) => `catalog.import.columns.${column}`);

const ALIASES = Object.fromEntries(IMPORT_COLUMNS.map((column) => [column, columnOf(column).names]));

export function columnOf(column: ImportColumn): Column {
  return COLUMNS[column];
}

/** Finds the column of the file for each column of the import, as far as the headers tell. */
export function autoMap(headers: readonly string[]): ColumnMapping {
  const mapping = autoMapColumns(headers, IMPORT_COLUMNS, ALIASES);
  const { product_name: name, pack_name: pack, dosage_form: form } = mapping;
  if (pack) mapping.units_per_pack ??= { derive: true };
  if (name || pack || form) mapping.base_unit ??= { derive: true };
  return mapping;
}

export function missingRequired(mapping: ColumnMapping): ImportColumn[] {
  return missingColumns(mapping, REQUIRED_COLUMNS) as ImportColumn[];
}

export function readSupplierFile(text: string): CsvTable | Unreadable {
  return readTable(text, t('catalog.import.needsHeader'));
}

/**
 * The supplier's list in the columns that the server reads. Packs and names fill some of the missing ones.
 */
export function buildImportCsv({ rows }: CsvTable, mapping: ColumnMapping): BuiltCsv {
  return buildCsv(rows, IMPORT_COLUMNS, mapping, (record, column) =>
    cellOf(record, column as ImportColumn, mapping),
  );
}

function cellOf(record: CsvRecord, column: ImportColumn, mapping: ColumnMapping): string {
  const cell = (name: ImportColumn) => mappedCell(record, mapping[name]);
  const source = mapping[column];
  const isUnits = column === 'units_per_pack';
  if (source && 'derive' in source) {
    return (
      (isUnits
        ? unitsFromPack(cell('pack_name'))
        : baseUnitFrom(cell('dosage_form'), cell('pack_name'), cell('product_name'))) ?? ''
    );
  }
  return isUnits ? writtenUnits(cell(column)) : cell(column);
}

/** Compares two problems of a list, to sort them by rows and then by columns. */
export function inReadingOrder(a: ImportProblem, b: ImportProblem): number {
  const place = ({ column }: ImportProblem) => IMPORT_COLUMNS.indexOf(column as ImportColumn);
  return (a.line ?? 0) - (b.line ?? 0) || place(a) - place(b);
}
