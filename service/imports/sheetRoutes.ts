import { readSheet } from 'read-excel-file/node';

import { csvOf } from './csvOf';
import type { Api } from '../server/api';
import { refuse } from '../server/refuse';
import { requiredTexts } from '../server/requiredTexts';

export function sheetRoutes({ post }: Api): void {
  /** The first sheet of a workbook as CSV, which is what the imports read. */
  post('/imports/sheet', 'signedIn', async ({ body }): Promise<{ csv: string }> => {
    const workbook = Buffer.from(requiredTexts(body, 'content').content, 'base64');
    const rows = await readSheet(workbook, { parseNumber }).catch(() => refuse('import.workbook_unreadable'));
    return { csv: csvOf(rows) };
  });
}

/** Workbooks keep 15 digits of a number: 12.3 may be written as 12.300000000000001. */
function parseNumber(written: string): string {
  return String(Number(Number(written).toPrecision(15)));
}
