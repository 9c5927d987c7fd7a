import { parseCsv, type CsvRecord, type Unreadable } from './parseCsv';

/** A file whose first record names its columns. */
export interface CsvTable {
  headers: string[];
  rows: CsvRecord[];
}

/** Reads a file as a table; `message` says what is wrong with one that lacks a header or a row under it. */
export function readTable(text: string | null, message: string): CsvTable | Unreadable {
  const parsed = parseCsv(text);
  if ('error' in parsed) return parsed;
  const [header, ...rows] = parsed.records.filter(({ fields }) => fields.some((field) => field.trim()));
  if (!header || rows.length === 0) return { error: message };
  return { headers: header.fields.map((name) => name.trim()), rows };
}
