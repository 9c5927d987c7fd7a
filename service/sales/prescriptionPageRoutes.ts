/*
 * Offers two routes under a bill, one to add a prescription page and one to read a page by its
 * number.
 */
import type { PrescriptionPage } from '@/features/sales/prescriptionPhotos/prescriptionPage';

import { checkPage, keepPage, pageOfBill } from './prescriptionPage';
import { invoicesById } from './salesInvoice';
import type { Api } from '../server/api';
import type { Service } from '../server/service';

export function prescriptionPageRoutes({ get, post }: Api, { state }: Service): void {
  const invoices = invoicesById(state);
  const path = '/sales/invoices/:id/prescription-photos';

  // The check runs before keepPage is called, so a refused page is neither stored nor counted on
  // the bill.
  post(path, 'sales.create', invoices, (invoice, { body }): void =>
    keepPage(state, invoice, checkPage(invoice, body)),
  );

  get(`${path}/:page`, 'sales.view', invoices, (invoice, { params }): PrescriptionPage =>
    pageOfBill(state, invoice, params.page),
  );
}
