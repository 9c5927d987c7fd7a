import { randomUUID } from 'node:crypto';

import { byLikeness, isFoundBy } from '@/features/substitutes/ingredients/ingredient';

import { checkNames, type GivenIngredient } from './ingredient';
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
    const { search = '' } = query;
    const found = ownRecords(state.ingredients, user)
      .filter(({ isActive }) => isActive || query.includeInactive === 'true')
      .filter((ingredient) => isFoundBy(ingredient, search));
    return pageOf(found.sort(byLikeness(search)), query);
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
