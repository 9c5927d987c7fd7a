/*
 * Reads a supplier's text into a table and rewrites its rows in the import's columns. The mapping
 * decides for each cell whether it is copied from the file or derived from other cells of the same
 * record.
 */
import { buildCsv, type BuiltCsv } from '@/devices/imports/buildCsv';
import { mappedCell, type ColumnMapping } from '@/devices/imports/columnMapping';
import type { CsvRecord, Unreadable } from '@/devices/imports/parseCsv';
import { readTable, type CsvTable } from '@/devices/imports/readTable';
import { t } from '@/i18n/translate';

import { IMPORT_COLUMNS, type ImportColumn } from './importColumns';
import { baseUnitFrom, unitsFromPack } from './packSizes';

export function readSupplierFile(text: string): CsvTable | Unreadable {
  return readTable(text, t('catalog.import.needsHeader'));
}

/** The supplier's list in the columns that the server reads, with what can be worked out from packs and names. */
export function buildImportCsv({ rows }: CsvTable, mapping: ColumnMapping): BuiltCsv {
  return buildCsv(rows, IMPORT_COLUMNS, mapping, (record, column) =>
    cellOf(record, column as ImportColumn, mapping),
  );
}

/**
 * Any derived column other than units_per_pack gets a base unit, so another derivable column needs
 * a branch of its own. What can't be derived becomes an empty cell.
 */
function cellOf(record: CsvRecord, column: ImportColumn, mapping: ColumnMapping): string {
  const cell = (name: ImportColumn) => mappedCell(record, mapping[name]);
  const source = mapping[column];
  if (source && 'derive' in source) {
    return (
      (column === 'units_per_pack'
        ? unitsFromPack(cell('pack_name'))
        : baseUnitFrom(cell('dosage_form'), cell('pack_name'), cell('product_name'))) ?? ''
    );
  }
  // Digits and empty cells pass unchanged. "10's" becomes "10", while "two" fits no pack pattern
  // and stays "two".
  const isWritten = column === 'units_per_pack' && source && 'from' in source && !/^\d*$/.test(cell(column));
  return (isWritten && unitsFromPack(cell(column))) || cell(column);
}
