/*
 * Opens the ingredient catalogue to requests: `catalog.view` is enough to list, while creating and
 * changing need `catalog.substitutes.manage`. The handlers pass the user, query or body on to
 * `./ingredient`, where names and versions are checked.
 */
import { createIngredient, listIngredients, saveIngredient, type GivenIngredient } from './ingredient';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { pageOf } from '../server/pageOf';
import type { Service } from '../server/service';

/** The active substances that confirmed compositions are made of. */
export function ingredientRoutes({ get, post, put }: Api, { state }: Service): void {
  // Given to `put`, so its handler receives the ingredient itself and not the id from the path.
  const ingredients = byId(state.ingredients, 'ingredient.not_found');

  get('/catalog/ingredients', 'catalog.view', ({ user, query }) =>
    pageOf(listIngredients(state, user, query), query),
  );

  post('/catalog/ingredients', 'catalog.substitutes.manage', ({ user, body }) =>
    createIngredient(state, user, body as GivenIngredient),
  );

  put('/catalog/ingredients/:id', 'catalog.substitutes.manage', ingredients, (ingredient, { body }) =>
    saveIngredient(state, ingredient, body as GivenIngredient),
  );
}
