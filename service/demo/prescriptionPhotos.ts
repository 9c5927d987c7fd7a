import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import type { Demo } from './demo';
import { BRANCHES } from './organizations';
import { keepPage } from '../sales/prescriptionPage';

/** Keeps a photo with the latest bill that was sold on a prescription. */
export function demoPrescriptionPhotos({ state }: Demo): void {
  const invoice = state.invoices
    .where({ branchId: BRANCHES[0].id, status: 'Posted' })
    .findLast(({ patientName }) => patientName !== null);
  const imageBase64 = readFileSync(join(__dirname, 'prescription.jpg'), 'base64');
  if (invoice) keepPage(state, invoice, { mediaType: 'image/jpeg', imageBase64 });
}
