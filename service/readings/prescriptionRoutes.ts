/*
 * Answers the requests that read a prescription and those that show or change the branch's rule
 * for it. Both readings take the next waiting text from a queue, not from the photo sent, and hand
 * it to a shared function that matches it with the catalog and the branch's stock. The rule kept
 * by the settings decides whether a photo may be read by AI at all.
 */
import type { PrescriptionReading } from '@/features/billing/prescription/prescriptionReading';
import type { PrescriptionSettings } from '@/features/setup/ai/prescriptionSettings';
import { todayIst } from '@/format/dates';

import { matchPrescription } from './matchPrescription';
import { countAiCall } from '../platform/aiCalls';
import { ownRecords } from '../records/records';
import type { Api } from '../server/api';
import { imageOf } from '../server/imageOf';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import {
  AI_STAND_IN,
  changedRule,
  prescriptionRuleOf,
  prescriptionSettings,
} from '../setup/prescriptionSettings';
import type { User } from '../staff/user';
import { lotsAt, sellableUnits } from '../stock/sellingOrder';

export function prescriptionRoutes({ get, post, put }: Api, service: Service): void {
  const { state, now, readings } = service;

  function read(text: string, user: User, branch: Branch) {
    // Products that are no longer active are left out before matching, so they can't turn up even
    // as alternatives.
    const products = ownRecords(state.products, user).filter(({ isActive }) => isActive);
    // The matcher calls this back once it knows its choices, so lots are looked up for those
    // products and not for the whole catalog.
    return matchPrescription(text, products, (productIds) => {
      const lots = [...lotsAt(state, branch.id, productIds)];
      // What is sellable depends on the day, so the date is taken at each reading. An id without
      // an entry counts as 0 units in the matcher.
      return new Map(lots.map(([id, ofProduct]) => [id, sellableUnits(ofProduct, todayIst(now()))]));
    });
  }

  get('/prescriptions/settings', 'signedIn', ({ branch }): PrescriptionSettings =>
    prescriptionSettings(prescriptionRuleOf(state, branch)),
  );

  // The new rule is built from the present one and the body, and the answer shows what was stored.
  put('/prescriptions/settings', 'settings.manage', ({ branch, body }): PrescriptionSettings =>
    prescriptionSettings(state.prescriptionRules.put(changedRule(prescriptionRuleOf(state, branch), body))),
  );

  post('/prescriptions/ocr', 'sales.create', ({ user, branch, body }): PrescriptionReading => {
    // Checked before a text is taken, so a bad image doesn't use one up.
    imageOf(body, 'prescription.image_invalid');
    const text = readings.prescription.shift() ?? refuse('prescription.ocr_unavailable');
    const ocrLines = text.split('\n').filter((line) => line.trim());
    // A blank text gets past the ?? above, which catches only a missing one, and is refused here.
    if (ocrLines.length === 0) refuse('prescription.no_text');
    return {
      ...read(text, user, branch),
      ocrLines: ocrLines.map((line) => ({ text: line, confidence: 0.95 })),
      ai: { status: 'NotUsed', provider: null },
      input: 'Text',
    };
  });

  post('/prescriptions/read-image', 'sales.create', ({ user, branch, body }): PrescriptionReading => {
    const { imageBase64, patientConsent } = (body ?? {}) as Record<string, unknown>;
    if (!prescriptionRuleOf(state, branch).imageAiEnabled) refuse('prescription.image_reading_disabled');
    // Only a real true counts as consent; "true" or 1 is refused.
    if (patientConsent !== true) refuse('prescription.consent_required');
    imageOf({ image: imageBase64 }, 'prescription.image_invalid');
    const text = readings.prescriptionPhoto.shift() ?? refuse('prescription.no_text');
    // Comes after all the refusals above, so a refused request isn't counted as an AI call.
    countAiCall(service, user.organizationId, 'prescription.image');
    return { ...read(text, user, branch), ai: { status: 'Used', provider: AI_STAND_IN }, input: 'Image' };
  });
}
