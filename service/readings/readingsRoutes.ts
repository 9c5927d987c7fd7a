/*
 * Connects the addresses for voice, labels, suppliers' bills and prescriptions with the functions
 * that do the reading. The handlers hold no rules of their own: they name the permission needed,
 * pass on user, branch and body as required, and return the result. Refusals and the use of
 * waiting texts are left to the functions called.
 */
import type { LabelReading } from '@/devices/scanning/packLabel';
import type { PrescriptionReading } from '@/features/billing/prescription/prescriptionReading';
import type { BillReading } from '@/features/purchasing/billPhoto/billReading';
import type { PrescriptionSettings } from '@/features/setup/ai/prescriptionSettings';

import { readBill } from './billReading';
import { readLabel } from './labelReading';
import { readPhoto, readText } from './prescriptionReading';
import { transcribe, voiceHints } from './voice';
import type { Api } from '../server/api';
import type { Service } from '../server/service';
import {
  changePrescriptionRule,
  prescriptionRuleOf,
  prescriptionSettings,
} from '../setup/prescriptionSettings';

/** What is heard in recordings and read in photos. */
export function readingsRoutes({ get, post, put }: Api, service: Service): void {
  // Taken once, when the routes are set up, so the state has to be changed in place; a new object
  // on the service wouldn't be seen by the handlers using this one.
  const { state } = service;

  get('/voice/hints', 'catalog.view', ({ user }): { names: string[] } => ({
    names: voiceHints(state, user),
  }));

  post('/voice/transcribe', 'signedIn', ({ body }): { text: string } => ({
    text: transcribe(service, body),
  }));

  post('/catalog/labels/read', 'catalog.view', ({ user, body }): LabelReading =>
    readLabel(service, user, body),
  );

  post('/imports/invoice-photo', 'purchases.create', ({ user, branch, body }): BillReading =>
    readBill(service, user, branch, body, 'ocr'),
  );

  // Same function and permission as the route above; only the last argument tells it which way to
  // read.
  post('/purchasing/invoice-photo/understand', 'purchases.create', ({ user, branch, body }): BillReading =>
    readBill(service, user, branch, body, 'ai'),
  );

  post('/prescriptions/ocr', 'sales.create', ({ user, branch, body }): PrescriptionReading =>
    readText(service, user, branch, body),
  );

  // Unlike the text route, this can be refused for the branch's rule or for lack of the patient's
  // consent.
  post('/prescriptions/read-image', 'sales.create', ({ user, branch, body }): PrescriptionReading =>
    readPhoto(service, user, branch, body),
  );

  // Open to whoever is signed in, while changing the rule needs a permission of its own.
  get('/prescriptions/settings', 'signedIn', ({ branch }): PrescriptionSettings =>
    prescriptionSettings(prescriptionRuleOf(state, branch)),
  );

  put('/prescriptions/settings', 'settings.manage', ({ branch, body }): PrescriptionSettings =>
    prescriptionSettings(changePrescriptionRule(state, branch, body)),
  );
}
