/*
 * Answers requests for the prescription settings and for readings of a prescription's text or
 * photo. Nothing about the settings is stored: they follow from whether a photo reading is waiting
 * in the queue. A reading takes one text off its queue, matches it with the user's active products
 * and adds the units sellable at the branch today.
 */
import type { PrescriptionReading, PrescriptionSettings } from '@/features/billing/prescription/reading';
import { todayIst } from '@/format/dates';

import { readPrescription } from './readPrescription';
import { ownRecords } from '../records/ownRecords';
import type { Api } from '../server/api';
import { imageOf } from '../server/imageOf';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import type { User } from '../staff/user';
import { lotsAt, sellableUnits } from '../stock/lots';

/** Who reads photos when a reading was put in place of an AI provider. */
const STAND_IN = 'Demo reader';

export function prescriptionRoutes({ get, post }: Api, { state, now, readings }: Service): void {
  // Shared by both readings, which differ in where the text comes from and in what they report
  // about AI.
  function read(text: string, user: User, branch: Branch) {
    const products = ownRecords(state.products, user).filter(({ isActive }) => isActive);
    return readPrescription(text, products, (productIds) => {
      const lots = [...lotsAt(state, branch.id, productIds)];
      return new Map(lots.map(([id, ofProduct]) => [id, sellableUnits(ofProduct, todayIst(now()))]));
    });
  }

  get('/prescriptions/settings', 'signedIn', (): PrescriptionSettings => {
    // Looks at the queue without taking from it. Once the last waiting text is read, all four
    // settings turn to false or null.
    const isReady = readings.prescriptionPhoto.length > 0;
    return {
      providerConfigured: isReady,
      provider: isReady ? STAND_IN : null,
      providerReadsImages: isReady,
      imageAiEnabled: isReady,
    };
  });

  post('/prescriptions/ocr', 'sales.create', ({ user, branch, body }): PrescriptionReading => {
    imageOf(body, 'prescription.image_invalid');
    const text = readings.prescription.shift() ?? refuse('prescription.ocr_unavailable');
    // Blank lines count for nothing here, but the matcher below still gets the whole text.
    const ocrLines = text.split('\n').filter((line) => line.trim());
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
    // Stands before the queue is touched, so a request without consent leaves the waiting text for
    // the next one.
    if (patientConsent !== true) refuse('prescription.consent_required');
    imageOf({ image: imageBase64 }, 'prescription.image_invalid');
    // An empty queue is the same state in which the settings report no provider, hence this code.
    const text = readings.prescriptionPhoto.shift() ?? refuse('prescription.ai_not_configured');
    return { ...read(text, user, branch), ai: { status: 'Used', provider: STAND_IN }, input: 'Image' };
  });
}
