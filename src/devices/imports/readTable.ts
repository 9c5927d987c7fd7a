import { parseCsv, type CsvRecord, type Unreadable } from './parseCsv';

/** A file whose first record names its columns. */
export interface CsvTable {
  headers: string[];
  rows: CsvRecord[];
}

/** Old software prints its lists into a file: the shop's name above the columns, the sum below them. */
const TOTAL = /^(?:grand|sub)?[\s-]*total\s*:?$/i;

/** The columns are named near the beginning, if anywhere. */
const FIRST_RECORDS = 20;

/** Old software calls a web page .xls. */
export function isWebPage(text: string): boolean {
  return /^\s*</.test(text);
}

/** Reads a file as a table; `message` says what is wrong with one that lacks a header or a row under it. */
export function readTable(text: string | null, message: string): CsvTable | Unreadable {
  const parsed = parseCsv(text, separatorOf(text ?? ''));
  if ('error' in parsed) return parsed;
  const records = parsed.records.filter((record) => cellsOf(record).length > 0);
  const beginning = records.slice(0, FIRST_RECORDS).map((record) => cellsOf(record).length);
  const fullest = Math.max(...beginning);
  // A title stands alone in its line, or with a date.
  const start = beginning.findIndex((count) => 2 * count >= fullest && (count > 1 || fullest === 1));
  const [header, ...rows] = records.slice(Math.max(start, 0));
  if (!header || rows.length === 0) return { error: message };
  return {
    headers: header.fields.map((name) => name.trim()),
    rows: rows.filter((row) => !TOTAL.test(cellsOf(row)[0] ?? '')),
  };
}

function cellsOf({ fields }: CsvRecord): string[] {
  return fields.map((field) => field.trim()).filter(Boolean);
}

/** What stands most often between the cells of the first lines. */
function separatorOf(text: string): string {
  const lines = text.slice(0, 5000).replace(/"[^"]*"/g, '');
  const [first = ','] = [',', ';', '\t'].sort((a, b) => lines.split(b).length - lines.split(a).length);
  return first;
}
