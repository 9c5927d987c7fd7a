import type { CsvRecord } from './csvTable';

/**
 * Where a column of an import takes its values: from a column of the file, or one value for all rows. With
 * `blanksOf` that value only fills the empty cells of a column of the file. With `derive` the import works
 * the values out itself.
 */
export type ColumnSource = { from: number } | { value: string | null; blanksOf?: number } | { derive: true };

/** The source of each column of an import, by the column's key; null when the file doesn't have it. */
export type ColumnMapping = Record<string, ColumnSource | null>;

/**
 * A header in the form in which headers are compared: "Opening Balance" and "opening_balance" give the same
 * text.
 */
export function compact(text: string | null): string {
  return (text ?? '').toLowerCase().replace(/[^a-z0-9]/g, '');
}

/**
 * Finds the column of the file for each key, first by the key itself and then by its other names, which are
 * written in compact form.
 */
export function autoMapColumns(
  headers: readonly string[],
  keys: readonly string[],
  aliases: Readonly<Record<string, readonly string[]>>,
): ColumnMapping {
  const names: (string | null)[] = headers.map(compact);
  const mapping: ColumnMapping = Object.fromEntries(keys.map((key) => [key, null]));

  function take(key: string, name: string): void {
    const from = names.indexOf(name);
    if (mapping[key] || from < 0) return;
    mapping[key] = { from };
    names[from] = null;
  }
  for (const key of keys) take(key, compact(key));
  for (const key of keys) aliases[key]?.forEach((alias) => take(key, alias));
  return mapping;
}

/**
 * What a record holds for a column, or the value that the mapping gives to blank cells; empty without either.
 */
export function mappedCell({ fields }: CsvRecord, source: ColumnSource | null | undefined): string {
  const written = fields[fileColumn(source) ?? -1]?.trim() ?? '';
  return written || (source && 'value' in source && source.value) || '';
}

/** The position of the file's column from which a source reads; undefined for other sources. */
export function fileColumn(source: ColumnSource | null | undefined): number | undefined {
  if (!source || 'derive' in source) return undefined;
  return 'from' in source ? source.from : source.blanksOf;
}

/** Whether a column has a source. Its cells may still be empty. */
export function hasSource(source: ColumnSource | null | undefined): boolean {
  if (!source) return false;
  return !('value' in source) || Boolean(source.value?.trim());
}

export function missingColumns(mapping: ColumnMapping, required: readonly string[]): string[] {
  return required.filter((key) => !hasSource(mapping[key]));
}

/** The named columns of the file that the import leaves out. */
export function unusedHeaders(headers: readonly string[], mapping: ColumnMapping): string[] {
  const used = Object.values(mapping).map(fileColumn);
  return headers.filter((header, index) => header && !used.includes(index));
}

/**
 * Gives the function that names a column as the user knows it: by its header in the file, else by its label.
 */
export function fileColumnName(
  mapping: ColumnMapping,
  headers: readonly string[],
  labels: Readonly<Record<string, string>>,
): (key: string) => string {
  return (key) => {
    const header = headers[fileColumn(mapping[key]) ?? -1];
    return header || (labels[key] ?? key);
  };
}

/** A file with just an import's own columns, as the server reads it. */
export interface BuiltCsv {
  csv: string;
  /** The lines of the user's file, by the lines of this one; both count from 1. */
  lines: Record<number, number>;
  columns: string[];
}

/** One cell on one line, in quotes only where it needs them. */
function quoteCsv(value: unknown): string {
  const text = String(value ?? '').trim();
  if (!/[",\r\n]/.test(text)) return text;
  const onOneLine = text.replace(/[\r\n]+/g, ' ');
  return /[",]/.test(onOneLine) ? `"${onOneLine.replaceAll('"', '""')}"` : onOneLine;
}

/** Rebuilds a file from its records; an import that derives columns gives the `cell` of each. */
export function buildCsv(
  records: readonly CsvRecord[],
  keys: readonly string[],
  mapping: ColumnMapping,
  cell = (record: CsvRecord, key: string): unknown => mappedCell(record, mapping[key]),
): BuiltCsv {
  const columns = keys.filter(
    (key) => mapping[key] || records.some(({ answers }) => answers?.[key] !== undefined),
  );
  const written = [columns.join(',')];
  const lines: Record<number, number> = { 1: 1 };
  for (const record of records) {
    const { answers = {} } = record;
    const cells = columns.map((key) => quoteCsv(answers[key] ?? cell(record, key)));
    // One more than there are columns, which the server asks about.
    if (record.isTorn) cells.push('');
    // A row that is left out stays as an empty line, so that all others keep their numbers.
    written.push(Object.values(answers).includes(false) ? '' : cells.join(','));
    lines[written.length] = record.line;
  }
  return { csv: `${written.join('\r\n')}\r\n`, lines, columns };
}
