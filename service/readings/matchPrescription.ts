/*
 * Turns the text of a prescription into lines matched to catalog products, together with draft
 * quantities for a bill. The parser splits the text into medicines, each is looked up by name and
 * strength, and the stock of the choices is then asked for in one call. Lines and draft lines come
 * from the same list, so the index of one fits the other. A draft line needs both a single product
 * and a quantity.
 */
import type {
  PrescriptionReading,
  ReadingCandidate,
  ReadingDraftLine,
} from '@/features/billing/prescription/prescriptionReading';

import { matchMedicine, type Match } from './matchMedicine';
import { parsePrescription, type WrittenMedicine } from './parsePrescription';
import { defaultPackOf, type Product } from '../catalog/product';

/** Finds what a prescription names in the catalog, and drafts the bill's quantities. */
export function matchPrescription(
  text: string,
  products: Product[],
  unitsOf: (productIds: string[]) => Map<string, number>,
): PrescriptionReading {
  const { medicines, ...details } = parsePrescription(text);
  const found = medicines.map((medicine) => {
    const { nameAsWritten, strength } = medicine;
    // The parser takes the strength out of the name, so it is put back for the search:
    // "Paracetamol" and "650 mg" become "Paracetamol 650 mg".
    return { medicine, match: matchMedicine(products, `${nameAsWritten} ${strength?.text ?? ''}`) };
  });
  // Asks for the ids in the choices alone; a product that isn't among them would show 0 units.
  const units = unitsOf(found.flatMap(({ match }) => match.choices.map(({ id }) => id)));
  const lines = found.map(({ medicine, match: { product, choices } }, index) => ({
    index,
    ...medicine,
    status: statusOf({ product, choices }),
    // The app says it in the language of its user.
    reason: null,
    match: product && candidate(product, units),
    alternatives: product ? [] : choices.map((choice) => candidate(choice, units)),
  }));
  // The names must equal those of statusOf: being plain strings, a misspelt one compiles and
  // counts 0.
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

/** Whole packs where the quantity makes them, else single units; none when its unit is neither. */
function draft(
  product: Product,
  { value, unit }: NonNullable<WrittenMedicine['quantity']>,
): Omit<ReadingDraftLine, 'lineIndex' | 'productId'> {
  const pack = defaultPackOf(product);
  const inPacks = { quantityMode: 'Packs' as const, packId: pack?.id ?? null };
  // The unit is compared as it comes, so it has to be in lower case already.
  if (unit !== product.baseUnit.toLowerCase()) {
    // "2 bottle" gives 2 packs if the pack's name begins with "bottle"; otherwise the line is kept
    // with null.
    return { ...inPacks, quantity: pack?.name.toLowerCase().startsWith(unit) ? value : null };
  }
  // With 15 tablets in a pack, 30 make 2 packs, while 10 give a fraction and stay 10 single
  // tablets.
  const packs = value / (pack?.unitsPerPack ?? 1);
  return Number.isInteger(packs)
    ? { ...inPacks, quantity: packs }
    : { quantityMode: 'BaseUnits', packId: null, quantity: value };
}
