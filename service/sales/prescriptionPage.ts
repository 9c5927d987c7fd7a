import { MAX_PAGES, type PrescriptionPage } from '@/features/sales/prescriptionPhotos/prescriptionPage';

import type { Invoice } from './salesInvoice';
import type { State } from '../records/state';
import { imageOf } from '../server/imageOf';
import { fieldMessage, refuse } from '../server/refuse';

/** A page of a prescription that is kept with a bill, apart from it: bills are read far more often. */
export interface PrescriptionPhoto extends PrescriptionPage {
  id: string;
  invoiceId: string;
}

/**
 * Checks a prescription page that is to be kept with a bill: the patient has to agree, and the bill to have
 * room for it.
 */
export function checkPage({ number, status, prescriptionPhotos }: Invoice, body: unknown): PrescriptionPage {
  const { mediaType, imageBase64, patientConsent } = body as PrescriptionPage & { patientConsent: unknown };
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
  return { mediaType, imageBase64 };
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

/** One of the pages that are kept with a bill, counted from 1. */
export function pageOfBill({ prescriptionPhotos }: State, { id }: Invoice, page = ''): PrescriptionPage {
  const { mediaType, imageBase64 } = prescriptionPhotos.get(idOf(id, page)) ?? refuse('not_found');
  return { mediaType, imageBase64 };
}

function idOf(invoiceId: string, page: number | string): string {
  return `${invoiceId}-${page}`;
}
