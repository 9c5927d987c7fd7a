/*
 * Turns a workbook posted as base64 into CSV text for signed-in users. The route decodes it, has
 * the reader clean each number through `parseNumber`, and hands the rows to `csvOf`; a workbook
 * that the reader rejects is answered with 422.
 */
import { readSheet } from 'read-excel-file/node';

import type { Api } from '../server/api';
import { refuse } from '../server/refuse';
import { requiredTexts } from '../server/requiredTexts';

type Cell = string | boolean | Date | null;

const NEEDS_QUOTES = /[",\r\n]|^\s|\s$/;

const UNREADABLE = "This workbook can't be read. Save it again as .xlsx or as CSV.";

export function sheetRoutes({ post }: Api): void {
  /** The first sheet of a workbook as CSV, which is what the imports read. */
  post('/imports/sheet', 'signedIn', async ({ body }): Promise<{ csv: string }> => {
    const workbook = Buffer.from(requiredTexts(body, 'content').content, 'base64');
    const rows = await readSheet(workbook, { parseNumber }).catch(() =>
      refuse('http_error', { status: 422, detail: UNREADABLE }),
    );
    return { csv: csvOf(rows) };
  });
}

/** Workbooks keep 15 digits of a number: 12.3 may be written as 12.300000000000001. */
function parseNumber(written: string): string {
  // The outer `Number` drops the zeros that `toPrecision` pads with: "12.3000000000000" becomes
  // 12.3.
  return String(Number(Number(written).toPrecision(15)));
}

export function csvOf(rows: Cell[][]): string {
  return rows.map((row) => `${row.map(fieldOf).join(',')}\r\n`).join('');
}

function fieldOf(cell: Cell): string {
  // Dates are cut to their UTC day, and an empty cell becomes an empty field.
  const text = cell instanceof Date ? cell.toISOString().slice(0, 'YYYY-MM-DD'.length) : String(cell ?? '');
  return NEEDS_QUOTES.test(text) ? `"${text.replaceAll('"', '""')}"` : text;
}
