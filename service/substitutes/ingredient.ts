/*
 * Keeps an organization's ingredients: finds them for a search, creates and saves them, and
 * indexes them by spelling. Both writes call `checkNames` before `put`, and it compares the given
 * names with an index from `knownNames`. `proposalOf` uses the same index to turn a name on a
 * label into an ingredient, so what is refused here decides whether a label can be read without
 * doubt.
 */
import { randomUUID } from 'node:crypto';

import {
  byLikeness,
  isFoundBy,
  LONGEST_NAME,
  MOST_ALIASES,
  parseAliases,
  spellingOf,
  type Ingredient as IngredientAnswer,
} from '@/features/substitutes/ingredients/ingredient';

import { ownRecords } from '../records/records';
import type { State } from '../records/state';
import { checkName } from '../server/checkName';
import { nextVersion } from '../server/nextVersion';
import { refuse } from '../server/refuse';

export interface Ingredient extends IngredientAnswer {
  organizationId: string;
}

/**
 * `proposalOf` reports `isAlias` as a match by "Alias" or by "Name".
 */
interface KnownName {
  ingredient: Ingredient;
  isAlias: boolean;
}

export type GivenIngredient = Pick<Ingredient, 'name' | 'aliases' | 'isActive'>;

type Owner = Pick<Ingredient, 'organizationId'>;

/** The ingredients that a search finds, or all; those out of use only if they are asked for. */
export function listIngredients(
  state: State,
  owner: Owner,
  { search = '', includeInactive }: { search?: string; includeInactive?: string },
): Ingredient[] {
  // `includeInactive` comes from a query string, so nothing but the exact text "true" counts. The
  // filters make new arrays, so sorting in place leaves the array of records as it was.
  return ownRecords(state.ingredients, owner)
    .filter(({ isActive }) => isActive || includeInactive === 'true')
    .filter((ingredient) => isFoundBy(ingredient, search))
    .sort(byLikeness(search));
}

export function createIngredient(
  state: State,
  { organizationId }: Owner,
  given: GivenIngredient,
): Ingredient {
  const id = randomUUID();
  const names = checkNames(state, { id, organizationId }, given);
  return state.ingredients.put({ id, organizationId, version: 1, ...names, isActive: true });
}

/** Keeps an ingredient as a form wants it. Refused when somebody else has changed it since. */
export function saveIngredient(state: State, ingredient: Ingredient, given: GivenIngredient): Ingredient {
  // Comes before the names are checked, so an outdated form is told of the conflict first.
  const version = nextVersion(ingredient, given);
  const names = checkNames(state, ingredient, given);
  return state.ingredients.put({ ...ingredient, ...names, isActive: given.isActive, version });
}

/** The ingredients by all their names and aliases, as `spellingOf` writes them. */
export function knownNames(ingredients: Ingredient[]): Map<string, KnownName> {
  // The name stands at 0 and aliases follow, so `at > 0` marks an alias. Of two equal spellings
  // the later would win.
  return new Map(
    ingredients.flatMap((ingredient) =>
      [ingredient.name, ...ingredient.aliases].map((name, at): [string, KnownName] => [
        spellingOf(name),
        { ingredient, isAlias: at > 0 },
      ]),
    ),
  );
}

/** A spelling leads to one ingredient only, or a label could be read as either. */
function checkNames(state: State, owner: Pick<Ingredient, 'id' | 'organizationId'>, given: GivenIngredient) {
  const name = checkName(given.name, 'ingredient', LONGEST_NAME);
  const aliases = parseAliases((given.aliases ?? []).join('\n')).filter(
    (alias) => spellingOf(alias) !== spellingOf(name),
  );
  const field = 'aliases';
  // Counted after aliases that only repeat the name have been dropped.
  if (aliases.length > MOST_ALIASES) {
    refuse('ingredient.aliases_too_many', { field, values: { maxAliases: MOST_ALIASES } });
  }
  if (aliases.some(({ length }) => length > LONGEST_NAME)) {
    refuse('ingredient.alias_too_long', { field, values: { maxLength: LONGEST_NAME } });
  }
  // Leaves out the ingredient itself, or saving it under its own name would clash. Those out of
  // use stay in, so their names remain taken.
  const others = knownNames(ownRecords(state.ingredients, owner).filter(({ id }) => id !== owner.id));
  for (const spelling of [name, ...aliases]) {
    const clash = others.get(spellingOf(spelling))?.ingredient;
    if (clash) {
      refuse('ingredient.name_taken', { field: 'name', values: { spelling, clashName: clash.name } });
    }
  }
  return { name, aliases };
}
