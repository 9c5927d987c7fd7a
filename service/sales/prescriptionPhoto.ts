import type { PrescriptionPage } from '@/features/sales/prescriptionPhotos/prescriptionPage';

import type { Invoice } from './invoice';
import type { State } from '../records/state';

/** A page of a prescription that is kept with a bill, apart from it: bills are read far more often. */
export interface PrescriptionPhoto extends PrescriptionPage {
  id: string;
  invoiceId: string;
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

export function idOf(invoiceId: string, page: number | string): string {
  return `${invoiceId}-${page}`;
}
