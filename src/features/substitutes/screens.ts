export { CompositionEditorScreen } from './compositions/CompositionEditorScreen';
export { SubstitutionGroupFormScreen } from './groups/SubstitutionGroupFormScreen';
export { SubstitutionGroupScreen, SubstitutionGroupsScreen } from './groups/SubstitutionGroupsScreen';
export { IngredientFormScreen } from './ingredients/IngredientFormScreen';
export { IngredientsScreen } from './ingredients/IngredientsScreen';
export { SubstitutesHomeScreen } from './SubstitutesHomeScreen';
