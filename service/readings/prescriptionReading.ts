import type {
  PrescriptionReading,
  ReadingCandidate,
  ReadingDraftLine,
} from '@/features/billing/prescription/prescriptionReading';
import type { DosageForm } from '@/features/catalog/products/dosageForms';
import { isLike, medicineIn } from '@/features/catalog/products/medicineName';
import { nameWords } from '@/features/catalog/products/nameWords';
import { todayIst } from '@/format/dates';

import { activeProducts, matchMedicine, MAX_CHOICES, type Match } from './labelReading';
import { parsePrescription, type WrittenMedicine } from './parsePrescription';
import { defaultPackOf } from '../catalog/pack';
import type { Product } from '../catalog/product';
import { closest, compareWith, isWordOf, listed } from '../catalog/searchedWords';
import { searchProducts } from '../catalog/searchProducts';
import { countAiCall } from '../platform/pharmacy';
import { imageOf } from '../server/imageOf';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import { AI_STAND_IN, prescriptionRuleOf } from '../setup/prescriptionSettings';
import type { User } from '../staff/user';
import { lotsAt, sellableUnits } from '../stock/sellingOrder';

/** Reads a prescription from the text that is recognised in its photo. */
export function readText(service: Service, user: User, branch: Branch, body: unknown): PrescriptionReading {
  imageOf(body, 'prescription.image_invalid');
  const text = service.readings.prescription.shift() ?? refuse('prescription.ocr_unavailable');
  const ocrLines = text.split('\n').filter((line) => line.trim());
  if (ocrLines.length === 0) refuse('prescription.no_text');
  return {
    ...readMedicines(service, user, branch, text),
    ocrLines: ocrLines.map((line) => ({ text: line, confidence: 0.95 })),
    ai: { status: 'NotUsed', provider: null },
    input: 'Text',
  };
}

/** Has an AI provider read the photo itself, if the branch allows it and the patient has agreed. */
export function readPhoto(service: Service, user: User, branch: Branch, body: unknown): PrescriptionReading {
  const { imageBase64, patientConsent } = (body ?? {}) as Record<string, unknown>;
  if (!prescriptionRuleOf(service.state, branch).imageAiEnabled) {
    refuse('prescription.image_reading_disabled');
  }
  if (patientConsent !== true) refuse('prescription.consent_required');
  imageOf({ image: imageBase64 }, 'prescription.image_invalid');
  const text = service.readings.prescriptionPhoto.shift() ?? refuse('prescription.no_text');
  countAiCall(service, user.organizationId, 'prescription.image');
  return {
    ...readMedicines(service, user, branch, text),
    ai: { status: 'Used', provider: AI_STAND_IN },
    input: 'Image',
  };
}

function readMedicines({ state, now }: Service, user: User, branch: Branch, text: string) {
  return matchPrescription(text, activeProducts(state, user), (productIds) => {
    const lots = [...lotsAt(state, branch.id, productIds)];
    return new Map(lots.map(([id, ofProduct]) => [id, sellableUnits(ofProduct, todayIst(now()))]));
  });
}

type Written = Omit<WrittenMedicine, 'isSurelyOne'>;

/** How a doctor writes what a medicine comes as. Tablets and capsules are often taken for each other. */
const WRITTEN_FORMS: [writing: RegExp, forms: DosageForm[]][] = [
  [/^(tab|cap|[tc]\. )/i, ['Tablet', 'Capsule']],
  [/^(syp|syrup|susp)/i, ['Syrup', 'Suspension', 'Solution']],
  [/^inj/i, ['Injection']],
  [/^(oint|cream|gel)/i, ['Ointment', 'Cream', 'Gel']],
  [/^drop/i, ['Drops']],
];

/** Finds what a prescription names in the catalog, and drafts the bill's quantities. */
function matchPrescription(
  text: string,
  products: Product[],
  unitsOf: (productIds: string[]) => Map<string, number>,
): PrescriptionReading {
  const { medicines, ...details } = parsePrescription(text);
  const found = medicines
    .map(({ isSurelyOne, ...medicine }) => {
      const match = matchWritten(medicine, products);
      const isSure = medicine.quantity?.source === 'Written' || isUnderstood(medicine, match);
      return { isSurelyOne, medicine: isSure ? medicine : { ...medicine, quantity: null }, match };
    })
    .filter(({ isSurelyOne, medicine, match }) => isSurelyOne || isNamed(medicine, match));
  const units = unitsOf(found.flatMap(({ match }) => match.choices.map(({ id }) => id)));
  const lines = found.map(({ medicine, match: { product, choices } }, index) => ({
    index,
    ...medicine,
    status: statusOf({ product, choices }),
    // The app gives the reason in the language of its user.
    reason: null,
    match: product && candidate(product, units),
    alternatives: product ? [] : choices.map((choice) => candidate(choice, units)),
  }));
  const countOf = (status: string) => lines.filter((line) => line.status === status).length;
  return {
    ...details,
    lines,
    draftLines: found.flatMap(({ medicine: { quantity }, match: { product } }, lineIndex) =>
      product && quantity ? [{ lineIndex, productId: product.id, ...draft(product, quantity) }] : [],
    ),
    matched: countOf('matched'),
    ambiguous: countOf('ambiguous'),
    unmatched: countOf('unmatched'),
    notice: null,
    moreLines: false,
  };
}

/** Whether each word of a name is one of a product's; any other may say how it is taken: "Folitrax F" on Fridays. */
function isUnderstood({ nameAsWritten }: Written, { choices }: Match): boolean {
  return nameWords(nameAsWritten).every((word) => choices.some((choice) => isWordOf(choice, word)));
}

/** Whether a line names a product: "Cetirizine" on a line of its own does, "Rest" doesn't, though "Restyl" begins so. */
function isNamed({ nameAsWritten }: Written, { choices }: Match): boolean {
  const isSame = compareWith(nameWords(nameAsWritten)[0] ?? '', false);
  return choices.some((choice) => closest(listed(choice), isSame) === 3);
}

/** A child's syrup is never taken for the tablets of that name; where there are only those, somebody has to choose. */
function matchWritten({ text, nameAsWritten, strength }: Written, products: Product[]): Match {
  const name = `${nameAsWritten} ${strength?.text ?? ''}`;
  const [, forms] = WRITTEN_FORMS.find(([writing]) => writing.test(text)) ?? [];
  const likely = products.filter(({ dosageForm }) => !forms || !dosageForm || forms.includes(dosageForm));
  const match = matchMedicine(likely, name);
  if (match.choices.length > 0) return match;
  const { choices } = matchMedicine(products, name);
  return { product: null, choices: choices.length > 0 ? choices : alike(nameAsWritten, strength, likely) };
}

/** What a name may mean of which no product has every word: "Limcee 500 chewable", or "Shelcal 1" before an OD. */
function alike(written: string, strength: Written['strength'], products: Product[]): Product[] {
  const name = `${written.replace(/\s[1-4]$/, '')} ${strength?.text ?? ''}`;
  const family = searchProducts(products, medicineIn(name));
  return family.filter((product) => isLike(name, product)).slice(0, MAX_CHOICES);
}

function statusOf({ product, choices }: Match): string {
  if (product) return 'matched';
  return choices.length > 0 ? 'ambiguous' : 'unmatched';
}

function candidate(product: Product, units: Map<string, number>): ReadingCandidate {
  const { id, name, genericName, schedule, pharmacistConfirmationRequired } = product;
  return {
    productId: id,
    name,
    genericName,
    defaultPackName: defaultPackOf(product)?.name ?? null,
    sellableUnits: units.get(id) ?? 0,
    schedule,
    pharmacistConfirmationRequired,
  };
}

/**
 * How much of the product goes on the bill: whole packs where the quantity makes them, else single units. Null as the
 * quantity when its unit is neither.
 */
function draft(
  product: Product,
  { value, unit }: NonNullable<WrittenMedicine['quantity']>,
): Omit<ReadingDraftLine, 'lineIndex' | 'productId'> {
  const pack = defaultPackOf(product);
  const inPacks = { quantityMode: 'Packs' as const, packId: pack?.id ?? null };
  if (unit !== product.baseUnit.toLowerCase()) {
    return { ...inPacks, quantity: pack?.name.toLowerCase().startsWith(unit) ? value : null };
  }
  const packs = value / (pack?.unitsPerPack ?? 1);
  return Number.isInteger(packs)
    ? { ...inPacks, quantity: packs }
    : { quantityMode: 'BaseUnits', packId: null, quantity: value };
}
