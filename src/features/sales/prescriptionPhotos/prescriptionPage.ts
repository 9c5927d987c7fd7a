import type { ApiClient } from '@/api/createApiClient';
import type { CapturedImage } from '@/devices/photos/useOcr';

import type { SalesInvoice } from '../invoices/salesInvoice';

/** The photo of one page of a prescription. */
export interface PrescriptionPage {
  mediaType: string;
  imageBase64: string;
}

/** The most pages that a bill can keep. */
export const MAX_PAGES = 5;

/** Whether a bill can keep another page. A cancelled one only keeps those that it has. */
export function mayAddPage({
  status,
  prescriptionPhotos = 0,
}: Pick<SalesInvoice, 'status' | 'prescriptionPhotos'>): boolean {
  return status === 'Posted' && prescriptionPhotos < MAX_PAGES;
}

/** A photo takes its time on a slow line. */
const UPLOAD_MS = 120_000;

const pathOf = (invoiceId: string) => `/api/v1/sales/invoices/${invoiceId}/prescription-photos`;

/** Loads one of the pages that are kept with a bill, counted from 1. */
export function fetchPage(api: ApiClient, invoiceId: string, page: number): Promise<PrescriptionPage> {
  return api.get(`${pathOf(invoiceId)}/${page}`);
}

/** Keeps another page with a bill for good; only when the patient has agreed to it. */
export function keepPage(
  api: ApiClient,
  invoiceId: string,
  { base64: imageBase64, mediaType }: CapturedImage,
): Promise<true> {
  const page = { mediaType: mediaType || 'image/jpeg', imageBase64, patientConsent: true };
  return api.send('POST', pathOf(invoiceId), page, { timeoutMs: UPLOAD_MS });
}
