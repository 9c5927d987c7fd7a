import { checkNames, listIngredients, newIngredient, type GivenIngredient } from './ingredient';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { nextVersion } from '../server/nextVersion';
import { pageOf } from '../server/pageOf';
import type { Service } from '../server/service';

/** The active substances that confirmed compositions are made of. */
export function ingredientRoutes({ get, post, put }: Api, { state }: Service): void {
  const ingredients = byId(state.ingredients, 'ingredient.not_found');

  get('/catalog/ingredients', 'catalog.view', ({ user, query }) =>
    pageOf(listIngredients(state, user, query), query),
  );

  post('/catalog/ingredients', 'catalog.substitutes.manage', ({ user, body }) =>
    state.ingredients.put(newIngredient(state, user, body as GivenIngredient)),
  );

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
