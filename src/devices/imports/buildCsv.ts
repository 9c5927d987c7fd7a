import { mappedCell, type ColumnMapping } from './columnMapping';
import type { CsvRecord } from './parseCsv';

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
    // A row that is left out stays as an empty line, so that all others keep their numbers.
    written.push(Object.values(answers).includes(false) ? '' : cells.join(','));
    lines[written.length] = record.line;
  }
  return { csv: `${written.join('\r\n')}\r\n`, lines, columns };
}
