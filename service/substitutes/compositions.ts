/*
 * Serves what a product contains under one path: the confirmed composition can be read, replaced
 * or removed, and a proposal can be drawn up from the label. The proposal is only an answer; a
 * composition gets into the state through the put handler, once checkIngredients, checkStrength
 * and checkAmount have passed its lines. It is stored under the product's own id, so a product has
 * one at most. The version links reading and replacing: whoever replaces a composition sends the
 * version they saw.
 */
import {
  RELEASE_TYPES,
  STRENGTH_UNITS,
  type CompositionProposal,
  type ReleaseType,
} from '@/features/substitutes/compositions/composition';
import { spellingOf } from '@/features/substitutes/ingredients/ingredient';
import { toIstText } from '@/format/dates';
import type { Language } from '@/i18n/languages';

import { compositionAnswer, contentsOf, type Composition, type Contained } from './composition';
import { knownNames } from './ingredient';
import { readLabel, readRelease } from './readLabel';
import { substituteTexts } from './texts';
import type { Product } from '../catalog/product';
import { ownRecord, ownRecords } from '../records/ownRecords';
import type { State } from '../records/state';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { fieldMessage, refuse } from '../server/refuse';
import type { Service } from '../server/service';

interface Given {
  releaseType: ReleaseType;
  ingredients: Contained[];
  /** Of the composition that is replaced. */
  version?: number;
}

/**
 * Limits what can be confirmed and also cuts the proposal, so a proposal doesn't offer more lines
 * than the put handler accepts.
 */
const MAX_INGREDIENTS = 10;
const PATH = '/catalog/products/:id/composition';

/** What products contain: read from their labels, and confirmed by a pharmacist. */
export function compositionRoutes({ get, put, remove }: Api, { state, now }: Service): void {
  const products = byId(state.products, 'product.not_found');

  get(PATH, 'catalog.view', products, (product, { language }) => {
    const composition = state.compositions.get(product.id) ?? refuse('composition.not_found');
    return compositionAnswer(state, product, composition, language);
  });

  get(`${PATH}/proposal`, 'catalog.substitutes.manage', products, (product, { language }) =>
    proposalOf(state, product, language),
  );

  put(PATH, 'catalog.substitutes.manage', products, (product, { user, body, language }) => {
    const given = body as Given;
    const stored = state.compositions.get(product.id);
    // Without a stored composition the right side is undefined, so a first confirmation must send
    // no version. With version 3 stored, sending 2 or nothing is refused, which keeps two people
    // from overwriting each other.
    if (given.version !== stored?.version) refuse('concurrency_conflict');
    if (!product.dosageForm) refuse('composition.dosage_form_required');
    const { releaseType } = given;
    // The body is only cast, not checked, so any text can arrive here. Object.hasOwn accepts the
    // table's own keys alone; `in` would also let inherited names such as toString through.
    if (!Object.hasOwn(RELEASE_TYPES, releaseType)) {
      refuse('composition.release_type_invalid', { field: 'releaseType' });
    }
    const ingredients = checkIngredients(state, product, given.ingredients, stored);
    // The contents must be built from the very ingredients stored beside them, as sameMedicines
    // finds equal products by that text: 500 Mg and 0.5 G come out alike there. The label is kept
    // as it reads now so that problemOf can compare it with a later one.
    const confirmed = state.compositions.put({
      id: product.id,
      organizationId: product.organizationId,
      // Whoever still has a composition on screen that was removed meanwhile can't replace the next one with it.
      version: stored ? stored.version + 1 : now(),
      releaseType,
      ingredients,
      contents: contentsOf(releaseType, ingredients),
      labelText: product.composition,
      confirmedAt: toIstText(now()),
      confirmedByName: user.displayName,
    });
    return compositionAnswer(state, product, confirmed, language);
  });

  remove(PATH, 'catalog.substitutes.manage', products, ({ id }) => {
    if (!state.compositions.get(id)) refuse('composition.not_found');
    state.compositions.remove(id);
  });
}

function checkIngredients(
  state: State,
  owner: Product,
  given: Contained[],
  stored?: Composition,
): Contained[] {
  // A list left out of the body is refused just like an empty one.
  if (!given?.length || given.length > MAX_INGREDIENTS) {
    refuse('composition.ingredients_invalid', { values: { maxIngredients: MAX_INGREDIENTS } });
  }
  // The set drops repeated ids: three lines with two different ingredients give 2 < 3 and are
  // refused.
  if (new Set(given.map(({ ingredientId }) => ingredientId)).size < given.length) {
    refuse('composition.duplicate_ingredient');
  }
  // An ingredient that went out of use may stay where it was already confirmed, or else such a
  // composition couldn't be corrected without dropping it. With nothing stored the set is empty
  // and inactive ingredients are refused.
  const kept = new Set(stored?.ingredients.map(({ ingredientId }) => ingredientId));
  return given.map((line, at) => {
    const ingredient =
      ownRecord(state.ingredients, owner, line.ingredientId) ?? refuse('ingredient.not_found');
    // The message counts lines from 1, the field path below from 0: the second line is n = 2 but
    // ingredients[1].
    if (!ingredient.isActive && !kept.has(ingredient.id)) {
      refuse('composition.ingredient_inactive', { values: { n: at + 1, ingredientName: ingredient.name } });
    }
    return checkStrength(line, ingredient.name, `ingredients[${at}]`);
  });
}

function checkStrength(line: Contained, label: string, path: string): Contained {
  const { ingredientId, strength, unit, per, perQuantity } = line;
  const isPercent = unit === 'Percent';
  if (!Object.hasOwn(STRENGTH_UNITS, unit)) refuse('composition.unit_invalid', { values: { label } });
  checkAmount(strength, 4, 'Strength', `${path}.strength`);
  if (isPercent && (strength > 100 || per)) refuse('composition.percent_invalid', { values: { label } });
  // Both or neither: 200 Mg per 5 Ml passes, 200 Mg per Ml without a quantity doesn't. A quantity
  // of 0 beside a unit counts as missing and is refused here already.
  if (Boolean(per) !== Boolean(perQuantity)) refuse('composition.per_invalid', { values: { label } });
  if (per) checkAmount(perQuantity, 3, 'Amount', `${path}.perQuantity`);
  // Built field by field, so that other properties sent with a line aren't stored.
  return { ingredientId, strength, unit, per: per ?? null, perQuantity: perQuantity ?? null };
}

function checkAmount(amount: unknown, decimals: number, propertyName: string, field: string): void {
  const invalid = (sentence: string) => refuse('validation_failed', { errors: { [field]: [sentence] } });
  // Written as a negation because NaN fails every comparison; `amount <= 0` would let it pass.
  if (typeof amount !== 'number' || !(amount > 0)) {
    invalid(fieldMessage('greaterThan', { propertyName, comparisonValue: 0 }));
  } else if (Number(amount.toFixed(decimals)) !== amount) {
    // Rounding must give back the same number: with 4 decimals 28.5 stays 28.5, while 0.12345
    // changes and is refused instead of being rounded silently.
    invalid(fieldMessage('precisionScale', { propertyName, expectedPrecision: 12, expectedScale: decimals }));
  }
}

/** What the label says, as far as it is clear; a pharmacist checks it. */
function proposalOf(state: State, product: Product, language: Language): CompositionProposal {
  const texts = substituteTexts(language);
  const known = knownNames(ownRecords(state.ingredients, product));
  // Only a missing label makes the name stand in for it; an empty one is passed on as it is.
  const parts = readLabel(product.composition ?? product.name);
  const ingredients = parts.slice(0, MAX_INGREDIENTS).map(({ problem, ...part }) => {
    const { ingredient, isAlias } = known.get(spellingOf(part.name)) ?? {};
    const isUsable = ingredient?.isActive ?? false;
    const found = isAlias ? 'Alias' : 'Name';
    // What was unclear on the label goes before the state of the ingredient. An ingredient out of
    // use still shows its name but gets no id and the match None; an unknown name gets None
    // without a problem being added here.
    const trouble = problem ?? (ingredient && !isUsable ? 'notInUse' : null);
    return {
      ...part,
      ingredientId: isUsable ? (ingredient?.id ?? null) : null,
      ingredientName: ingredient?.name ?? null,
      match: isUsable ? found : 'None',
      problem: trouble && texts[trouble],
    };
  });
  // Counted before the cut: eleven parts leave ten lines that may all match, yet one is missing.
  // Nothing read must not pass either, though `every` is true for an empty list.
  const isWhole = parts.length > 0 && parts.length <= MAX_INGREDIENTS;
  return {
    sourceText: product.composition,
    notice: parts.length > MAX_INGREDIENTS ? texts.tooMany : texts.check,
    complete: isWhole && ingredients.every(({ match, problem }) => match !== 'None' && !problem),
    releaseType: readRelease(`${product.composition ?? ''} ${product.name}`),
    ingredients,
  };
}
