import {
  MAX_INGREDIENTS,
  RELEASE_TYPES,
  type CompositionProposal,
  type ReleaseType,
} from '@/features/substitutes/compositions/composition';
import { spellingOf } from '@/features/substitutes/ingredients/ingredient';
import { toIstText } from '@/format/dates';
import type { Language } from '@/i18n/languages';

import { checkIngredients, compositionAnswer, contentsOf, type Contained } from './composition';
import { knownNames } from './ingredient';
import { readLabel, readRelease } from './readLabel';
import { substituteTexts } from './substituteTexts';
import type { Product } from '../catalog/product';
import { ownRecords } from '../records/ownRecords';
import type { State } from '../records/state';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

interface Given {
  releaseType: ReleaseType;
  ingredients: Contained[];
  /** Of the composition that is replaced. */
  version?: number;
}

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
    if (given.version !== stored?.version) refuse('concurrency_conflict');
    if (!product.dosageForm) refuse('composition.dosage_form_required');
    const { releaseType } = given;
    if (!Object.hasOwn(RELEASE_TYPES, releaseType)) {
      refuse('composition.release_type_invalid', { field: 'releaseType' });
    }
    const ingredients = checkIngredients(state, product, given.ingredients, stored);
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

/** What the label says, as far as it is clear; a pharmacist checks it. */
function proposalOf(state: State, product: Product, language: Language): CompositionProposal {
  const texts = substituteTexts(language);
  const known = knownNames(ownRecords(state.ingredients, product));
  const parts = readLabel(product.composition ?? product.name);
  const ingredients = parts.slice(0, MAX_INGREDIENTS).map(({ problem, ...part }) => {
    const { ingredient, isAlias } = known.get(spellingOf(part.name)) ?? {};
    const isUsable = ingredient?.isActive ?? false;
    const found = isAlias ? 'Alias' : 'Name';
    const trouble = problem ?? (ingredient && !isUsable ? 'notInUse' : null);
    return {
      ...part,
      ingredientId: isUsable ? (ingredient?.id ?? null) : null,
      ingredientName: ingredient?.name ?? null,
      match: isUsable ? found : 'None',
      problem: trouble && texts[trouble],
    };
  });
  const isWhole = parts.length > 0 && parts.length <= MAX_INGREDIENTS;
  return {
    sourceText: product.composition,
    notice: parts.length > MAX_INGREDIENTS ? texts.tooMany : texts.check,
    complete: isWhole && ingredients.every(({ match, problem }) => match !== 'None' && !problem),
    releaseType: readRelease(`${product.composition ?? ''} ${product.name}`),
    ingredients,
  };
}
