/*
 * Connects the prescription pages of a bill to the API: posting adds the next page, getting reads
 * one by its number, and both look the bill up by the id in the path.
 */
import type { PrescriptionPage } from '@/features/sales/prescriptionPhotos/prescriptionPage';

import { checkPage, keepPage, pageOfBill } from './prescriptionPage';
import { invoicesById } from './salesInvoice';
import type { Api } from '../server/api';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

export function prescriptionPhotoRoutes({ get, post }: Api, { state }: Service): void {
  const invoices = invoicesById(state);
  const path = '/sales/invoices/:id/prescription-photos';

  // checkPage is evaluated first, so a refusal leaves the bill's page count as it was.
  post(path, 'sales.create', invoices, (invoice, { body }): void =>
    keepPage(state, invoice, checkPage(invoice, body)),
  );

  get(`${path}/:page`, 'sales.view', invoices, (invoice, { params }): PrescriptionPage => {
    const { mediaType, imageBase64 } = pageOfBill(state, invoice, params.page ?? '') ?? refuse('not_found');
    return { mediaType, imageBase64 };
  });
}
