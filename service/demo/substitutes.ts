/*
 * Turns the composition texts of the medicines into ingredients and confirmed compositions, and
 * adds one group of substitutes that is still pending. Each distinct text is read once and shared
 * by the products that carry it. Ingredients and compositions are linked by the id that idOf forms
 * from the name.
 */
import { toIstText } from '@/format/dates';

import type { Demo } from './demo';
import { PHARMACY } from './organizations';
import { SHOWCASE } from './showcase';
import { contentsOf } from '../substitutes/composition';
import { readLabel, type LabelPart } from '../substitutes/readLabel';

const ALIASES: Record<string, string[]> = { Paracetamol: ['Acetaminophen', 'PCM'] };

/** Was withdrawn: nothing new may contain it. */
const OUT_OF_USE = 'Ranitidine';

/** Waits for a pharmacist: both calm the stomach, but they aren't the same. */
const WAITING = {
  name: 'Stomach acid, once a day',
  notes: 'Either one, half an hour before breakfast',
  products: ['Pantoprazole 40 mg Tablets', 'Rabeprazole 20 mg Tablets'],
};

/** What a pharmacist has confirmed so far: all but one product, and all labels that don't say it clearly. */
export function demoSubstitutes({ state, past }: Demo): void {
  const confirmedAt = toIstText(past(40, '15:20').now());
  const confirmedByName = state.users.get('pharmacist')?.displayName ?? '';
  const medicines = state.products
    .where({ organizationId: PHARMACY })
    .filter(({ dosageForm }) => dosageForm !== 'Device');
  const labels = new Map<string, LabelPart[]>();
  for (const { composition } of medicines) {
    if (composition && !labels.has(composition)) labels.set(composition, readLabel(composition));
  }

  // The same ingredient occurs in many labels; the Set stores it once. The withdrawn one is added
  // by hand and is the only inactive one.
  const names = new Set([...labels.values()].flat().map(({ name }) => name));
  for (const name of [...names, OUT_OF_USE]) {
    const aliases = ALIASES[name] ?? [];
    const isActive = name !== OUT_OF_USE;
    state.ingredients.put({ id: idOf(name), organizationId: PHARMACY, version: 1, name, aliases, isActive });
  }

  for (const { id, name, composition } of medicines) {
    // A product without a composition gets no parts, so it is never confirmed below.
    const parts = labels.get(composition ?? '') ?? [];
    const ingredients = parts.flatMap(({ name: read, strength, unit, per, perQuantity }) =>
      strength ? [{ ingredientId: idOf(read), strength, unit, per, perQuantity }] : [],
    );
    // Parts without a strength were dropped above, so equal counts mean that each part has one.
    // Two parts with one strength give 1 against 2, and the product is skipped.
    const isClear = ingredients.length > 0 && ingredients.length === parts.length;
    if (!isClear || name === SHOWCASE.soldOut) continue;
    state.compositions.put({
      id,
      organizationId: PHARMACY,
      version: 1,
      releaseType: 'Immediate',
      ingredients,
      contents: contentsOf('Immediate', ingredients),
      labelText: composition,
      productName: name,
      confirmedAt,
      confirmedByName,
    });
  }

  // Splits off the names, which are stored as product ids instead. A name that no product has
  // simply adds none.
  const { products, ...group } = WAITING;
  state.substitutionGroups.put({
    ...group,
    id: 'stomach-acid',
    organizationId: PHARMACY,
    version: 1,
    status: 'Pending',
    isActive: true,
    approvedAt: null,
    approvedByName: null,
    productIds: products.flatMap((name) => state.products.where({ name }).map(({ id }) => id)),
  });
}

/**
 * Folic Acid becomes folic-acid. Names that differ only in capitals share one id.
 */
function idOf(ingredient: string): string {
  return ingredient.toLowerCase().replaceAll(' ', '-');
}
