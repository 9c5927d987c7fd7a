/*
 * Lets users with the right to manage the catalog fetch barcode labels as an HTML page, with
 * themselves as the owner whose products are looked up.
 */
import { labelSheets, type LabelRequest } from './labelSheet';
import type { Api } from '../server/api';
import type { Service } from '../server/service';

export function labelSheetRoutes({ post }: Api, { state }: Service): void {
  post('/catalog/labels/print/html', 'catalog.manage', async ({ user, body, reply }) => {
    const sheets = await labelSheets(state, user, body as LabelRequest);
    reply.type('text/html; charset=utf-8');
    return sheets;
  });
}
