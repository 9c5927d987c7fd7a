/*
 * Makes the seven screens around substitutes known to navigation. The global declaration merges
 * their parameters into React Navigation's root list, and the exported array pairs each of the
 * same names with a title and a component. A new screen needs an entry in both, and its component
 * must be exported by `./screens`, from which it is fetched by name.
 */
import { laterScreens } from '@/navigation/laterScreens';
import type { ScreenRoute } from '@/navigation/routes';

import type { Ingredient } from './ingredients/ingredient';

declare global {
  namespace ReactNavigation {
    interface RootParamList {
      Substitutes: undefined;
      SubstitutionGroups: undefined;
      SubstitutionGroup: { id: string };
      SubstitutionGroupForm: { id: string } | undefined;
      Ingredients: undefined;
      /** As the list showed it; without one an ingredient is added. */
      IngredientForm: { ingredient: Ingredient } | undefined;
      CompositionEditor: { productId: string };
    }
  }
}

/**
 * The dynamic import keeps the screens' code out of this module's own static imports; the quoted
 * names below pick exports of that module.
 */
const screen = laterScreens(() => import('./screens'));

export const SUBSTITUTE_SCREENS: readonly ScreenRoute[] = [
  { name: 'Substitutes', title: 'Substitutes', component: screen('SubstitutesHomeScreen') },
  { name: 'SubstitutionGroups', title: 'Substitution groups', component: screen('SubstitutionGroupsScreen') },
  { name: 'SubstitutionGroup', title: 'Substitution group', component: screen('SubstitutionGroupScreen') },
  {
    name: 'SubstitutionGroupForm',
    title: 'Substitution group',
    component: screen('SubstitutionGroupFormScreen'),
  },
  { name: 'Ingredients', title: 'Ingredients', component: screen('IngredientsScreen') },
  { name: 'IngredientForm', title: 'Ingredient', component: screen('IngredientFormScreen') },
  { name: 'CompositionEditor', title: 'Composition', component: screen('CompositionEditorScreen') },
];
