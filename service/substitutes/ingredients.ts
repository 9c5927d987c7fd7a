/*
 * Serves the list of ingredients and takes new and changed ones, with search, order and name
 * checks in the same place. A request to list is filtered, sorted by `byLikeness` and cut into a
 * page. A request to write goes through `checkNames`, which compares with the organization's other
 * ingredients, before the record is put into `state.ingredients`.
 */
import { randomUUID } from 'node:crypto';

import { parseAliases, spellingOf } from '@/features/substitutes/ingredients/ingredient';

import { knownNames, type Ingredient } from './ingredient';
import { ownRecords } from '../records/ownRecords';
import type { State } from '../records/state';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { checkName } from '../server/checkName';
import { nextVersion } from '../server/nextVersion';
import { pageOf } from '../server/pageOf';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

type Given = Pick<Ingredient, 'name' | 'aliases' | 'isActive'>;

/**
 * Holds for the name and for each alias, and counts as `String.length` does.
 */
const MAX_LENGTH = 120;
const MAX_ALIASES = 10;

/** The active substances that confirmed compositions are made of. */
export function ingredientRoutes({ get, post, put }: Api, { state }: Service): void {
  const ingredients = byId(state.ingredients, 'ingredient.not_found');

  get('/catalog/ingredients', 'catalog.view', ({ user, query }) => {
    // The search is spelled as the names are below, so both sides compare alike.
    const term = spellingOf(query.search ?? '');
    const found = ownRecords(state.ingredients, user)
      .filter(({ isActive }) => isActive || query.includeInactive === 'true')
      .filter(({ name, aliases }) => [name, ...aliases].some((known) => spellingOf(known).includes(term)));
    return pageOf(found.sort(byLikeness(term)), query);
  });

  post('/catalog/ingredients', 'catalog.substitutes.manage', ({ user, body }) => {
    const { organizationId } = user;
    // Made before the check, because `checkNames` needs an id to leave out; a new one leaves out
    // nobody.
    const id = randomUUID();
    const names = checkNames(state, { id, organizationId }, body as Given);
    return state.ingredients.put({ id, organizationId, version: 1, ...names, isActive: true });
  });

  put('/catalog/ingredients/:id', 'catalog.substitutes.manage', ingredients, (ingredient, { body }) => {
    const version = nextVersion(ingredient, body);
    const { isActive } = body as Given;
    // The stored record comes first and is overwritten field by field, so the id and the
    // organization stay as they were, whatever the body holds.
    return state.ingredients.put({
      ...ingredient,
      ...checkNames(state, ingredient, body as Given),
      isActive,
      version,
    });
  });
}

/** Who asks for those out of use looks for them, so they come first; then names that begin with the search. */
function byLikeness(term: string) {
  // Gives 0 to 3, lowest first. For "par", Paracetamol in use gets 2, and one in use that has
  // "par" only in an alias gets 3; out of use they would get 0 and 1.
  const distance = ({ isActive, name }: Ingredient) =>
    Number(isActive) * 2 + Number(!spellingOf(name).startsWith(term));
  // An equal distance gives 0, which lets the name decide.
  return (a: Ingredient, b: Ingredient) => distance(a) - distance(b) || a.name.localeCompare(b.name);
}

/** A spelling leads to one ingredient only, or a label could be read as either. */
function checkNames(state: State, owner: Pick<Ingredient, 'id' | 'organizationId'>, given: Given) {
  const name = checkName(given.name, 'ingredient', MAX_LENGTH);
  // An alias that is the name in another spelling adds nothing, so it goes before the aliases are
  // counted.
  const aliases = parseAliases((given.aliases ?? []).join('\n')).filter(
    (alias) => spellingOf(alias) !== spellingOf(name),
  );
  const field = 'aliases';
  if (aliases.length > MAX_ALIASES) {
    refuse('ingredient.aliases_too_many', { field, values: { maxAliases: MAX_ALIASES } });
  }
  if (aliases.some(({ length }) => length > MAX_LENGTH)) {
    refuse('ingredient.alias_too_long', { field, values: { maxLength: MAX_LENGTH } });
  }
  // Without the filter by id, an ingredient saved under its present name would clash with itself.
  const others = knownNames(ownRecords(state.ingredients, owner).filter(({ id }) => id !== owner.id));
  for (const spelling of [name, ...aliases]) {
    const clash = others.get(spellingOf(spelling))?.ingredient;
    if (clash) {
      refuse('ingredient.name_taken', { field: 'name', values: { spelling, clashName: clash.name } });
    }
  }
  return { name, aliases };
}
