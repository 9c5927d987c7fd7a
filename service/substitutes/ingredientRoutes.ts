import { randomUUID } from 'node:crypto';

import { spellingOf } from '@/features/substitutes/ingredients/ingredient';

import { checkNames, type GivenIngredient, type Ingredient } from './ingredient';
import { ownRecords } from '../records/ownRecords';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { nextVersion } from '../server/nextVersion';
import { pageOf } from '../server/pageOf';
import type { Service } from '../server/service';

/** The active substances that confirmed compositions are made of. */
export function ingredientRoutes({ get, post, put }: Api, { state }: Service): void {
  const ingredients = byId(state.ingredients, 'ingredient.not_found');

  get('/catalog/ingredients', 'catalog.view', ({ user, query }) => {
    const term = spellingOf(query.search ?? '');
    const found = ownRecords(state.ingredients, user)
      .filter(({ isActive }) => isActive || query.includeInactive === 'true')
      .filter(({ name, aliases }) => [name, ...aliases].some((known) => spellingOf(known).includes(term)));
    return pageOf(found.sort(byLikeness(term)), query);
  });

  post('/catalog/ingredients', 'catalog.substitutes.manage', ({ user, body }) => {
    const { organizationId } = user;
    const id = randomUUID();
    const names = checkNames(state, { id, organizationId }, body as GivenIngredient);
    return state.ingredients.put({ id, organizationId, version: 1, ...names, isActive: true });
  });

  put('/catalog/ingredients/:id', 'catalog.substitutes.manage', ingredients, (ingredient, { body }) => {
    const version = nextVersion(ingredient, body);
    const { isActive } = body as GivenIngredient;
    return state.ingredients.put({
      ...ingredient,
      ...checkNames(state, ingredient, body as GivenIngredient),
      isActive,
      version,
    });
  });
}

/** Who asks for those out of use looks for them, so they come first; then names that begin with the search. */
function byLikeness(term: string) {
  const distance = ({ isActive, name }: Ingredient) =>
    Number(isActive) * 2 + Number(!spellingOf(name).startsWith(term));
  return (a: Ingredient, b: Ingredient) => distance(a) - distance(b) || a.name.localeCompare(b.name);
}
