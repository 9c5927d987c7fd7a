import type { ApiClient } from '@/api/createApiClient';
import { pagePaths, type PagedResult } from '@/components/lists/pagePaths';
import type { Translate } from '@/i18n/translate';

/** An active substance of medicines, under the names that labels use for it. */
export interface Ingredient {
  id: string;
  /** Goes back to the server with every change. */
  version: number;
  name: string;
  aliases: string[];
  /** Only those in use can be added to new compositions. */
  isActive: boolean;
}

type IngredientNames = Pick<Ingredient, 'name' | 'aliases'>;

/** The longest name or other spelling of an ingredient, in letters. */
export const LONGEST_NAME = 120;
export const MOST_ALIASES = 10;

/** A name in the form in which names are compared, since labels differ in blanks and capitals. */
export function spellingOf(name: string): string {
  return name.replace(/\s/g, '').toLowerCase();
}

/** Whether an ingredient has this name, however the label writes it: "vitamin d 3" is "Vitamin D3". */
export function isNamed({ name, aliases }: IngredientNames, typed: string): boolean {
  return [name, ...aliases].some((known) => spellingOf(known) === spellingOf(typed));
}

/** Whether a search finds an ingredient by one of its names. */
export function isFoundBy({ name, aliases }: IngredientNames, search: string): boolean {
  return [name, ...aliases].some((known) => spellingOf(known).includes(spellingOf(search)));
}

/**
 * Makes the comparison that sorts the ingredients of a search. Those out of use come first, since they show
 * only when somebody looks for them; then names that begin with the search.
 */
export function byLikeness(search: string) {
  const beginning = spellingOf(search);
  const distance = ({ isActive, name }: Ingredient) =>
    Number(isActive) * 2 + Number(!spellingOf(name).startsWith(beginning));
  return (a: Ingredient, b: Ingredient) => distance(a) - distance(b) || a.name.localeCompare(b.name);
}

export type IngredientFilter = 'active' | 'inactive';

export const USUAL_FILTER: IngredientFilter = 'active';

/** The first values of the ingredient form, with each alias on a line of its own. */
export function ingredientFields(ingredient: Ingredient | null) {
  const { name = '', aliases = [], isActive = true } = ingredient ?? {};
  return { name, aliases: aliases.join('\n'), isActive };
}

/** The names in a text, one a line or separated by commas; each once, as it was written first. */
export function parseAliases(text: string | null | undefined): string[] {
  const names = new Map<string, string>();
  for (const name of (text ?? '').split(/[,\r\n]/).map((part) => part.trim())) {
    if (name && !names.has(name.toLowerCase())) names.set(name.toLowerCase(), name);
  }
  return [...names.values()];
}

export function aliasesText(t: Translate, { aliases }: Pick<Ingredient, 'aliases'>): string | null {
  return aliases.length > 0 ? t('substitutes.data.aliases', { names: aliases.join(', ') }) : null;
}

export const INGREDIENTS = '/api/v1/catalog/ingredients';

/** More than these are looked for with more letters. */
const FOUND = 20;

/** Loads the ingredients in use whose name or other spelling holds a search. */
export async function findIngredients(api: ApiClient, search: string): Promise<Ingredient[]> {
  const path = pagePaths(INGREDIENTS, { pageSize: FOUND, search })(1);
  return (await api.get<PagedResult<Ingredient>>(path)).items;
}

/** Loads one ingredient; undefined when it is no longer there. */
export async function fetchIngredient(api: ApiClient, id: string): Promise<Ingredient | undefined> {
  const pageAt = pagePaths(INGREDIENTS, { includeInactive: true });
  for (let page = 1; ; page += 1) {
    const { items } = await api.get<PagedResult<Ingredient>>(pageAt(page));
    const found = items.find((ingredient) => ingredient.id === id);
    if (found || items.length === 0) return found;
  }
}

export function createIngredient(
  api: ApiClient,
  names: IngredientNames,
  idempotencyKey: string,
): Promise<Ingredient> {
  return api.post(INGREDIENTS, names, { idempotencyKey });
}

/** Saves an ingredient. Refused when somebody else has changed it since. */
export function saveIngredient(
  api: ApiClient,
  { id, version }: Ingredient,
  changed: IngredientNames & Pick<Ingredient, 'isActive'>,
): Promise<true> {
  return api.send('PUT', `${INGREDIENTS}/${id}`, { ...changed, version });
}
