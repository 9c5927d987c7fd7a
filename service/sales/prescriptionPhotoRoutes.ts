import { MAX_PAGES, type PrescriptionPage } from '@/features/sales/prescriptionPhotos/prescriptionPage';

import type { Invoice } from './invoice';
import { invoicesById } from './invoicesById';
import type { State } from '../records/state';
import type { Api } from '../server/api';
import { imageOf } from '../server/imageOf';
import { fieldMessage, refuse } from '../server/refuse';
import type { Service } from '../server/service';

/** A page of a prescription that is kept with a bill, apart from it: bills are read far more often. */
export interface PrescriptionPhoto extends PrescriptionPage {
  id: string;
  invoiceId: string;
}

export function prescriptionPhotoRoutes({ get, post }: Api, { state }: Service): void {
  const invoices = invoicesById(state);

  post('/sales/invoices/:id/prescription-photos', 'sales.create', invoices, (invoice, { body }): void => {
    const { mediaType, imageBase64, patientConsent } = body as PrescriptionPage & { patientConsent: unknown };
    const { number, status, prescriptionPhotos } = invoice;
    if (patientConsent !== true) {
      const message = fieldMessage('notEmpty', { propertyName: 'Patient consent' });
      refuse('validation_failed', { errors: { patientConsent: [message] } });
    }
    imageOf({ image: imageBase64 }, 'prescription.image_invalid');
    if (status === 'Cancelled') refuse('sales.already_cancelled', { values: { number } });
    if (prescriptionPhotos >= MAX_PAGES) {
      const values = { propertyName: 'Prescription pages', comparisonValue: MAX_PAGES };
      refuse('validation_failed', { errors: { imageBase64: [fieldMessage('lessThanOrEqual', values)] } });
    }
    keepPage(state, invoice, { mediaType, imageBase64 });
  });

  get(
    '/sales/invoices/:id/prescription-photos/:page',
    'sales.view',
    invoices,
    ({ id }, { params }): PrescriptionPage => {
      const photo = state.prescriptionPhotos.get(idOf(id, params.page ?? '')) ?? refuse('not_found');
      return { mediaType: photo.mediaType, imageBase64: photo.imageBase64 };
    },
  );
}

export function keepPage(
  state: State,
  { id: invoiceId, prescriptionPhotos }: Invoice,
  photo: PrescriptionPage,
): void {
  const page = prescriptionPhotos + 1;
  state.prescriptionPhotos.put({ id: idOf(invoiceId, page), invoiceId, ...photo });
  state.invoices.change(invoiceId, { prescriptionPhotos: page });
}

function idOf(invoiceId: string, page: number | string): string {
  return `${invoiceId}-${page}`;
}
