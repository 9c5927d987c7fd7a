import type { ApiClient } from '@/api/createApiClient';

import { printA4, printOrShareReceipt } from './printer';

/** On which paper a document is wanted: the first that is given counts, else the server chooses. */
export interface PrintChoice {
  /** An A4 page. */
  page?: boolean;
  /** A receipt for a printer that the server knows. */
  profileId?: string;
  /** A receipt with so many characters a line. */
  width?: number;
}

/** "page" went to the print screen, which doesn't tell whether the user printed. */
export type PrintOutcome = 'page' | 'printed' | 'shared';

type PrintDocument = (
  api: ApiClient,
  id: string,
  choice: PrintChoice,
  /** Names the print job. */
  title: string,
) => Promise<PrintOutcome>;

export const printInvoice = printerOf('/api/v1/sales/invoices');
export const printCreditNote = printerOf('/api/v1/sales/returns');
export const printDebitNote = printerOf('/api/v1/purchasing/returns');

function printerOf(documents: string): PrintDocument {
  return async (api, id, choice, title) => {
    if (choice.page) {
      await printA4(await api.get<string>(`${documents}/${id}/print/html`, { raw: true }), title);
      return 'page';
    }
    const path = `${documents}/${id}/print/text${receiptQuery(choice)}`;
    return printOrShareReceipt(await api.get<string>(path, { raw: true }));
  };
}

function receiptQuery({ profileId, width }: PrintChoice): string {
  if (profileId) return `?printerProfileId=${profileId}`;
  return width ? `?width=${width}` : '';
}
