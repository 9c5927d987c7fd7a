import type { PrescriptionReading } from '@/features/billing/prescription/prescriptionReading';
import type { PrescriptionSettings } from '@/features/setup/ai/prescriptionSettings';
import { todayIst } from '@/format/dates';

import { matchPrescription } from './matchPrescription';
import type { PrescriptionRule } from './readings';
import { countAiCall } from '../platform/aiCalls';
import { ownRecords } from '../records/ownRecords';
import type { Api } from '../server/api';
import { imageOf } from '../server/imageOf';
import { nextVersion } from '../server/nextVersion';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import type { User } from '../staff/user';
import { lotsAt, sellableUnits } from '../stock/sellingOrder';

/** Stands in for an AI provider: it reads what was put into `readings`. */
const STAND_IN = 'Demo reader';

export function prescriptionRoutes({ get, post, put }: Api, service: Service): void {
  const { state, now, readings } = service;

  function read(text: string, user: User, branch: Branch) {
    const products = ownRecords(state.products, user).filter(({ isActive }) => isActive);
    return matchPrescription(text, products, (productIds) => {
      const lots = [...lotsAt(state, branch.id, productIds)];
      return new Map(lots.map(([id, ofProduct]) => [id, sellableUnits(ofProduct, todayIst(now()))]));
    });
  }

  const ruleOf = ({ id }: Branch): PrescriptionRule =>
    state.prescriptionRules.get(id) ?? {
      id,
      version: 1,
      providerConfigured: true,
      textAiEnabled: false,
      imageAiEnabled: false,
    };

  const settings = ({ id: branchId, ...rule }: PrescriptionRule): PrescriptionSettings => ({
    branchId,
    provider: rule.providerConfigured ? STAND_IN : null,
    providerReadsImages: rule.providerConfigured,
    ...rule,
  });

  get('/prescriptions/settings', 'signedIn', ({ branch }) => settings(ruleOf(branch)));

  put('/prescriptions/settings', 'settings.manage', ({ branch, body }) => {
    const rule = ruleOf(branch);
    const version = nextVersion(rule, body);
    const { textAiEnabled, imageAiEnabled } = body as Record<string, unknown>;
    return settings(
      state.prescriptionRules.put({
        ...rule,
        version,
        textAiEnabled: textAiEnabled === true,
        imageAiEnabled: imageAiEnabled === true,
      }),
    );
  });

  post('/prescriptions/ocr', 'sales.create', ({ user, branch, body }): PrescriptionReading => {
    imageOf(body, 'prescription.image_invalid');
    const text = readings.prescription.shift() ?? refuse('prescription.ocr_unavailable');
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
    if (!ruleOf(branch).imageAiEnabled) refuse('prescription.image_reading_disabled');
    if (patientConsent !== true) refuse('prescription.consent_required');
    imageOf({ image: imageBase64 }, 'prescription.image_invalid');
    const text = readings.prescriptionPhoto.shift() ?? refuse('prescription.no_text');
    countAiCall(service, user.organizationId, 'prescription.image');
    return { ...read(text, user, branch), ai: { status: 'Used', provider: STAND_IN }, input: 'Image' };
  });
}
