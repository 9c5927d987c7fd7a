/*
 * Takes a workbook as base64 text in `content` and answers with its fullest sheet as CSV, storing
 * nothing.
 */
import { csvOfWorkbook, type SheetText } from './excelSheet';
import type { Api } from '../server/api';
import { requiredTexts } from '../server/checkTexts';

export function excelSheetRoutes({ post }: Api): void {
  post('/imports/sheet', 'signedIn', ({ body }): SheetText => {
    const { content } = requiredTexts(body, 'content');
    return csvOfWorkbook(Buffer.from(content, 'base64'));
  });
}
