import { readSheet } from 'read-excel-file/node';

import { csvOf } from './csvOf';
import { withPercents } from './withPercents';
import type { Api } from '../server/api';
import { refuse } from '../server/refuse';
import { requiredTexts } from '../server/requiredTexts';

export function sheetRoutes({ post }: Api): void {
  /** The first sheet of a workbook as CSV, which is what the imports read. */
  post('/imports/sheet', 'signedIn', async ({ body }): Promise<{ csv: string }> => {
    const rows = await rowsOf(Buffer.from(requiredTexts(body, 'content').content, 'base64')).catch(() =>
      refuse('import.workbook_unreadable'),
    );
    return { csv: csvOf(rows.map((row) => row.map(onOneLine))) };
  });
}

async function rowsOf(workbook: Buffer) {
  return readSheet(Buffer.from(withPercents(workbook)), { parseNumber });
}

/** Workbooks keep 15 digits of a number: 12.3 may be written as 12.300000000000001. */
function parseNumber(written: string): string {
  return written.endsWith('%') ? written : String(Number(Number(written).toPrecision(15)));
}

/** So that a row has the same number in the workbook and in the CSV. */
function onOneLine<Cell>(cell: Cell): Cell | string {
  return typeof cell === 'string' ? cell.replace(/\s*[\r\n]+\s*/g, ' ') : cell;
}
