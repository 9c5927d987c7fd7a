import { todayIst } from '@/format/dates';

import { candidateOf, matchMedicine, type Match } from './matchMedicine';
import { parsePrescription, type WrittenMedicine } from './parsePrescription';
import type { Api } from '../api';
import { defaultPackOf, type Product } from '../catalog/product';
import { imageOf } from '../imageOf';
import { ownRecords } from '../ownRecords';
import { refuse } from '../refuse';
import type { Service } from '../service';
import type { Branch, User } from '../state';
import { lotsAt, sellableUnits } from '../stock/lots';

/** Who reads photos when a reading was put in place of an AI provider. */
const STAND_IN = 'Demo reader';

const NOT_FOUND = 'No product in your catalog has this name.';
const SEVERAL = 'Several products have this name. Choose the one that is written.';

export function prescriptionRoutes({ get, post }: Api, { state, now, readings }: Service): void {
  get('/prescriptions/settings', 'signedIn', ({ branch = refuse('branch.required') }) => {
    const isReady = readings.prescriptionPhoto.length > 0;
    return {
      branchId: branch.id,
      providerConfigured: isReady,
      provider: isReady ? STAND_IN : null,
      providerReadsImages: isReady,
      textAiEnabled: false,
      imageAiEnabled: isReady,
    };
  });

  post('/prescriptions/ocr', 'sales.create', ({ user, branch = refuse('branch.required'), body }) => {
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

  post('/prescriptions/read-image', 'sales.create', ({ user, branch = refuse('branch.required'), body }) => {
    const { imageBase64, patientConsent } = (body ?? {}) as Record<string, unknown>;
    if (patientConsent !== true) refuse('prescription.consent_required');
    imageOf({ image: imageBase64 }, 'prescription.image_invalid');
    const text = readings.prescriptionPhoto.shift() ?? refuse('prescription.ai_not_configured');
    return { ...read(text, user, branch), ai: { status: 'Used', provider: STAND_IN }, input: 'Image' };
  });

  /** Finds what the prescription names in the catalog, and drafts the bill's quantities. */
  function read(text: string, user: User, branch: Branch) {
    const products = ownRecords(state.products, user).filter(({ isActive }) => isActive);
    const { medicines, ...details } = parsePrescription(text);
    const found = medicines.map((medicine) => {
      const { nameAsWritten, strength } = medicine;
      return { medicine, ...matchMedicine(products, `${nameAsWritten} ${strength?.text ?? ''}`) };
    });
    const choices = found.flatMap((match) => match.choices.map(({ id }) => id));
    const lots = lotsAt(state, branch.id, choices);
    const candidate = (product: Product) =>
      candidateOf(product, sellableUnits(lots.get(product.id) ?? [], todayIst(now())));

    const lines = found.map(({ medicine, ...match }, index) => ({
      index,
      ...medicine,
      ...statusOf(match),
      match: match.product && candidate(match.product),
      alternatives: match.product ? [] : match.choices.map(candidate),
    }));
    const countOf = (status: string) => lines.filter((line) => line.status === status).length;
    return {
      ...details,
      lines,
      draftLines: found.flatMap(({ medicine, product }, lineIndex) =>
        product && medicine.quantity ? [{ lineIndex, ...draft(product, medicine.quantity) }] : [],
      ),
      matched: countOf('matched'),
      ambiguous: countOf('ambiguous'),
      unmatched: countOf('unmatched'),
      notice: null,
      moreLines: false,
    };
  }
}

function statusOf({ product, choices }: Match): { status: string; reason: string | null } {
  if (product) return { status: 'matched', reason: null };
  return choices.length > 0
    ? { status: 'ambiguous', reason: SEVERAL }
    : { status: 'unmatched', reason: NOT_FOUND };
}

/** Whole packs where the quantity makes them, else single units; nothing when it is in a unit of its own. */
function draft(product: Product, { value, unit }: NonNullable<WrittenMedicine['quantity']>) {
  const pack = defaultPackOf(product);
  const productId = product.id;
  const packs = unit === product.baseUnit.toLowerCase() ? value / (pack?.unitsPerPack ?? 1) : undefined;
  const inPacks = { productId, quantityMode: 'Packs', packId: pack?.id ?? null };
  if (packs === undefined) {
    const isPack = pack?.name.toLowerCase().startsWith(unit);
    return { ...inPacks, quantity: isPack ? value : null };
  }
  if (Number.isInteger(packs)) return { ...inPacks, quantity: packs };
  return { productId, quantityMode: 'BaseUnits', packId: null, quantity: value };
}
