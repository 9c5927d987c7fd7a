import {
  MAX_INGREDIENTS,
  RELEASE_TYPES,
  STRENGTH_DECIMALS,
  STRENGTH_UNITS,
  type Composition as CompositionAnswer,
  type PerUnit,
  type ReleaseType,
  type StrengthUnit,
} from '@/features/substitutes/compositions/composition';
import { toIstText } from '@/format/dates';
import { formatQuantity } from '@/format/money';
import type { Language } from '@/i18n/languages';

import { approveAgain } from './groupApproval';
import { isOtherText, saysOther } from './saysOther';
import { substituteTexts } from './substituteTexts';
import { withNewControl } from '../catalog/controlledSubstances';
import { withFormerSchedule } from '../catalog/formerSchedules';
import type { Product } from '../catalog/product';
import { ownRecord } from '../records/records';
import type { State } from '../records/state';
import { fieldMessage, refuse } from '../server/refuse';
import type { Service } from '../server/service';

/** What a pharmacist confirmed that a product contains. */
export interface Composition extends Pick<CompositionAnswer, 'version' | 'releaseType'> {
  /** The product's id. */
  id: string;
  organizationId: string;
  ingredients: Contained[];
  /** Release type, ingredients and strengths in one text: whatever has the same contains the same. */
  contents: string;
  /** What the label said when it was confirmed. */
  labelText: string | null;
  /** What the product was called then; null in older records. */
  productName: string | null;
  confirmedAt: string;
  confirmedByName: string;
}

export interface Contained {
  ingredientId: string;
  strength: number;
  unit: StrengthUnit;
  /** Null for a strength per tablet or capsule. */
  per: PerUnit | null;
  perQuantity: number | null;
}

export interface GivenComposition extends Pick<Composition, 'releaseType' | 'ingredients'> {
  /** The version of the composition that is replaced. */
  version?: number;
}

/** Weights in micrograms; the other units can't be converted into one another. */
const MICROGRAMS: Partial<Record<StrengthUnit, number>> = { Mcg: 1, Mg: 1000, G: 1_000_000 };

/** Whole numbers compare exactly. */
const SMALLEST_PARTS = 10 ** STRENGTH_DECIMALS;

export function contentsOf(releaseType: ReleaseType, ingredients: Contained[]): string {
  const parts = ingredients.map(({ ingredientId, strength, unit, per, perQuantity }) => {
    const micrograms = MICROGRAMS[unit];
    const amount = Math.round(strength * SMALLEST_PARTS) * (micrograms ?? 1);
    return [ingredientId, amount, micrograms ? 'weight' : unit, perQuantity, per].join(' ');
  });
  return [releaseType, ...parts.sort()].join('\n');
}

/** Keeps what a pharmacist says that a product contains, in place of what was confirmed before. */
export function confirmComposition(
  { state, now }: Pick<Service, 'state' | 'now'>,
  product: Product,
  { releaseType, version, ...given }: GivenComposition,
  confirmedByName: string,
): void {
  const stored = state.compositions.get(product.id);
  if (version !== stored?.version) refuse('concurrency_conflict');
  if (!product.dosageForm) refuse('composition.dosage_form_required');
  if (!Object.hasOwn(RELEASE_TYPES, releaseType)) {
    refuse('composition.release_type_invalid', { field: 'releaseType' });
  }
  const ingredients = checkIngredients(state, product, given.ingredients, stored);
  const contents = contentsOf(releaseType, ingredients);
  if (stored && stored.contents !== contents) approveAgain(state, product);
  const confirmed = state.compositions.put({
    id: product.id,
    organizationId: product.organizationId,
    // Whoever still has a composition on screen that was removed meanwhile can't replace the next one with it.
    version: stored ? stored.version + 1 : now(),
    releaseType,
    ingredients,
    contents,
    labelText: product.composition,
    productName: product.name,
    confirmedAt: toIstText(now()),
    confirmedByName,
  });

  // It may name a controlled substance of which the label says nothing.
  const withContents = (composition?: Composition) => ({
    ...product,
    composition: [product.composition, composition && compositionText(state, composition)].join(' '),
  });
  const { schedule, isNarcotic, requiresPrescription } = withNewControl(
    withContents(stored),
    withContents(confirmed),
  );
  if (schedule !== product.schedule || isNarcotic !== product.isNarcotic) {
    const controlled = {
      ...product,
      schedule,
      isNarcotic,
      requiresPrescription,
      version: product.version + 1,
    };
    state.products.put(withFormerSchedule(product, controlled, now()));
  }
}

/** Takes back what was confirmed; nothing of it is kept. */
export function removeComposition({ compositions }: State, { id }: Product): void {
  if (!compositions.get(id)) refuse('composition.not_found');
  compositions.remove(id);
}

/** Why a confirmed composition isn't compared with others; null when it is. */
export function problemOf(composition: Composition, product: Product) {
  const { labelText, productName } = composition;
  if (isOtherText(labelText, product.composition)) return 'labelChanged';
  if (saysOther({ name: productName ?? product.name, composition: labelText }, product)) return 'nameChanged';
  if (composition.releaseType === 'Other') return 'otherRelease';
  return product.dosageForm ? null : 'noDosageForm';
}

/**
 * A key that two products share when they contain just the same in the same form; null for what can't be
 * compared.
 */
export function contentsOfProduct({ compositions }: State, product: Product): string | null {
  const own = compositions.get(product.id);
  return own && !problemOf(own, product) ? `${own.contents}\n${product.dosageForm}` : null;
}

/** The other products that contain just the same in the same form, as far as pharmacists have confirmed it. */
export function sameMedicines({ compositions, products }: State, product: Product): Product[] {
  const own = compositions.get(product.id);
  if (!own || problemOf(own, product)) return [];
  const { organizationId, contents } = own;
  return compositions.where({ organizationId, contents }).flatMap((composition) => {
    const other = products.get(composition.id);
    const isSame =
      other &&
      other.id !== product.id &&
      other.dosageForm === product.dosageForm &&
      !problemOf(composition, other);
    return isSame ? [other] : [];
  });
}

/**
 * A composition as packs write it in every language: "Amoxicillin 200 mg/5 ml + Clavulanic Acid 28.5 mg/5
 * ml".
 */
export function compositionText(state: State, { ingredients }: Composition): string {
  return ingredients.map((contained) => containedText(state, contained)).join(' + ');
}

export function compositionAnswer(state: State, product: Product, language: Language): CompositionAnswer {
  const composition = state.compositions.get(product.id) ?? refuse('composition.not_found');
  const { version, releaseType, ingredients, labelText, confirmedAt, confirmedByName } = composition;
  const problem = problemOf(composition, product);
  return {
    version,
    releaseType,
    dosageForm: product.dosageForm,
    ingredients: ingredients.map((contained) => ({
      ...contained,
      ingredientName: nameOf(state, contained),
      display: containedText(state, contained),
    })),
    confirmedAt,
    confirmedByName,
    matchable: problem === null,
    problem: problem && substituteTexts(language)[problem],
    sourceTextChanged: isOtherText(labelText, product.composition),
  };
}

function nameOf({ ingredients }: State, { ingredientId }: Contained): string {
  return ingredients.get(ingredientId)?.name ?? '';
}

function containedText(state: State, contained: Contained): string {
  const { strength, unit, per, perQuantity } = contained;
  const amount = `${formatQuantity(strength, STRENGTH_DECIMALS)}${unit === 'Percent' ? '' : ' '}${STRENGTH_UNITS[unit]}`;
  const perAmount =
    per && `/${perQuantity === 1 ? '' : `${perQuantity} `}${per === 'Dose' ? 'dose' : STRENGTH_UNITS[per]}`;
  return `${nameOf(state, contained)} ${amount}${perAmount ?? ''}`;
}

function checkAmount(amount: unknown, decimals: number, propertyName: string, field: string): void {
  const invalid = (sentence: string) => refuse('validation_failed', { errors: { [field]: [sentence] } });
  if (typeof amount !== 'number' || !(amount > 0)) {
    invalid(fieldMessage('greaterThan', { propertyName, comparisonValue: 0 }));
  } else if (Number(amount.toFixed(decimals)) !== amount) {
    invalid(fieldMessage('precisionScale', { propertyName, expectedPrecision: 12, expectedScale: decimals }));
  }
}

function checkStrength(line: Contained, label: string, path: string): Contained {
  const { ingredientId, strength, unit, per, perQuantity } = line;
  const isPercent = unit === 'Percent';
  if (!Object.hasOwn(STRENGTH_UNITS, unit)) refuse('composition.unit_invalid', { values: { label } });
  checkAmount(strength, STRENGTH_DECIMALS, 'Strength', `${path}.strength`);
  if (isPercent && (strength > 100 || per)) refuse('composition.percent_invalid', { values: { label } });
  if (Boolean(per) !== Boolean(perQuantity)) refuse('composition.per_invalid', { values: { label } });
  if (per) checkAmount(perQuantity, 3, 'Quantity', `${path}.perQuantity`);
  return { ingredientId, strength, unit, per: per ?? null, perQuantity: perQuantity ?? null };
}

function checkIngredients(
  state: State,
  owner: Product,
  given: Contained[],
  stored?: Composition,
): Contained[] {
  if (!given?.length || given.length > MAX_INGREDIENTS) {
    refuse('composition.ingredients_invalid', { values: { maxIngredients: MAX_INGREDIENTS } });
  }
  if (new Set(given.map(({ ingredientId }) => ingredientId)).size < given.length) {
    refuse('composition.duplicate_ingredient');
  }
  const kept = new Set(stored?.ingredients.map(({ ingredientId }) => ingredientId));
  return given.map((line, at) => {
    const ingredient =
      ownRecord(state.ingredients, owner, line.ingredientId) ?? refuse('ingredient.not_found');
    if (!ingredient.isActive && !kept.has(ingredient.id)) {
      refuse('composition.ingredient_inactive', { values: { n: at + 1, ingredientName: ingredient.name } });
    }
    return checkStrength(line, ingredient.name, `ingredients[${at}]`);
  });
}
