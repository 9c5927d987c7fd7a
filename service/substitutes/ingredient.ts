import {
  spellingOf,
  type Ingredient as IngredientAnswer,
} from '@/features/substitutes/ingredients/ingredient';

export interface Ingredient extends IngredientAnswer {
  organizationId: string;
}

export interface KnownName {
  ingredient: Ingredient;
  isAlias: boolean;
}

/** Every name and alias, by its spelling. */
export function knownNames(ingredients: Ingredient[]): Map<string, KnownName> {
  return new Map(
    ingredients.flatMap((ingredient) =>
      [ingredient.name, ...ingredient.aliases].map((name, at): [string, KnownName] => [
        spellingOf(name),
        { ingredient, isAlias: at > 0 },
      ]),
    ),
  );
}
