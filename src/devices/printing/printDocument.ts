import type { ApiClient } from '@/api/createApiClient';
import { openShareSheet } from '@/platform/shareSheet';

import { getDevicePrinter, hasBluetoothPrinting, printA4, printToPrinter } from './devicePrinter';

/** On which paper a document is wanted: the first that is given counts, else the server chooses. */
export interface PrintChoice {
  /** An A4 page. */
  page?: boolean;
  /** A receipt for a printer that the server knows. */
  profileId?: string;
  /** A receipt with so many characters a line. */
  width?: number;
}

/**
 * How a document left the app. "page" means the print screen, which doesn't tell whether the user printed.
 */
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

/** Prints on this device's receipt printer; without one, the text is shared. */
async function printOrShareReceipt(text: string): Promise<'printed' | 'shared'> {
  const printer = hasBluetoothPrinting() ? await getDevicePrinter() : null;
  if (printer) {
    await printToPrinter(printer, text);
    return 'printed';
  }
  await openShareSheet(text);
  return 'shared';
}
