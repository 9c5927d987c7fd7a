import type { ApiClient } from '@/api/createApiClient';

/** Which packs get how many barcode labels. */
export interface LabelRequest {
  /** Without a `packId` the labels are for the default pack. */
  items: { productId: string; packId: string | null; copies: number }[];
}

/** The number of labels on an A4 sheet; one sheet is printed unless somebody wants another number. */
export const LABELS_PER_SHEET = 24;

/** The most labels that can be printed at once. */
export const MOST_LABELS = 20 * LABELS_PER_SHEET;

/** The labels as an A4 document; a pack without a barcode gets a number of the shop's own. */
export function fetchLabelSheets(api: ApiClient, items: LabelRequest['items']): Promise<string> {
  return api.post('/api/v1/catalog/labels/print/html', { items }, { asks: true, raw: true });
}
