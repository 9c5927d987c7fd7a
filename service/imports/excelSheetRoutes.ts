import { csvOfExcel } from './excelSheet';
import type { Api } from '../server/api';
import { requiredTexts } from '../server/checkTexts';

export function excelSheetRoutes({ post }: Api): void {
  post('/imports/sheet', 'signedIn', async ({ body }): Promise<{ csv: string }> => {
    const { content } = requiredTexts(body, 'content');
    return { csv: await csvOfExcel(Buffer.from(content, 'base64')) };
  });
}
