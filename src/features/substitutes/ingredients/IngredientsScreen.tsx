/*
 * Lists the ingredients with a search and a filter for those in use or out of use. Viewing needs
 * the catalog permission, and a separate check for managing substitutes decides whether rows open
 * the form and whether the add button appears. The list state comes from one hook, which feeds the
 * rows and also tells the empty state which search and filter led to no result.
 */
import { memo } from 'react';

import { StatusChip } from '@/components/display/StatusChip';
import { Fab } from '@/components/layout/Fab';
import { ListRow } from '@/components/lists/ListRow';
import { EmptyState } from '@/components/states/EmptyState';
import { LockedScreen } from '@/components/states/LockedScreen';
import { FilteredList, ONLY_INACTIVE, useFilteredList } from '@/devices/search/FilteredList';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import { aliasesText, USUAL_FILTER, INGREDIENTS, type Ingredient, type IngredientFilter } from './ingredient';
import { canManageSubstitutes } from '../access';

/** The active substances that compositions are made of, with the other names that labels use. */
export function IngredientsScreen({ navigation }: ScreenProps<'Ingredients'>) {
  const t = useT();
  // Users without this permission get the locked screen, and IngredientList with its list hook is
  // never mounted for them.
  return useAuth().can('catalog.view') ? (
    <IngredientList navigation={navigation} />
  ) : (
    <LockedScreen
      title={t('substitutes.ingredients.lockedTitle')}
      body={t('substitutes.ingredients.lockedBody')}
      testID="ingredients-screen"
    />
  );
}

function IngredientList({ navigation }: Pick<ScreenProps<'Ingredients'>, 'navigation'>) {
  const t = useT();
  const isManager = canManageSubstitutes(useAuth());
  // The usual filter adds nothing to the request; only the inactive one passes extra options.
  const list = useFilteredList<Ingredient, IngredientFilter>(INGREDIENTS, USUAL_FILTER, (filter) =>
    filter === 'inactive' ? ONLY_INACTIVE : {},
  );
  // The whole ingredient travels in the params, because the form takes its first values, id and
  // version from there. The add button navigates without params, which makes the form start a new
  // ingredient.
  const edit = (ingredient: Ingredient) => navigation.navigate('IngredientForm', { ingredient });

  return (
    <FilteredList
      list={list}
      searchLabel={t('substitutes.ingredients.search')}
      filterLabel={t('substitutes.ingredients.filterLabel')}
      filters={[
        { value: 'active', label: t('substitutes.ingredients.filterActive') },
        { value: 'inactive', label: t('substitutes.ingredients.filterInactive') },
      ]}
      renderRow={(ingredient) => (
        <IngredientRow ingredient={ingredient} onOpen={isManager ? edit : undefined} />
      )}
      empty={
        <NoIngredients term={list.shown.term} filter={list.shown.filter} onClear={() => list.setSearch('')} />
      }
      noun={t('substitutes.ingredients.noun')}
      fab={
        isManager && (
          <Fab
            icon="plus"
            label={t('substitutes.ingredients.add')}
            onPress={() => navigation.navigate('IngredientForm')}
            testID="ingredient-add"
          />
        )
      }
      testID="ingredients"
    />
  );
}

interface IngredientRowProps {
  ingredient: Ingredient;
  /** Missing for users who may not change the ingredient. */
  onOpen?: (ingredient: Ingredient) => void;
}

/**
 * Without onOpen the row has neither a chevron nor a press handler, so it can only be read. The
 * chip marks just the ingredients out of use; those in use have nothing at the end of the row.
 */
const IngredientRow = memo(function IngredientRow({ ingredient, onOpen }: IngredientRowProps) {
  const t = useT();
  const { id, name, isActive } = ingredient;
  return (
    <ListRow
      leading={{ icon: 'flask-outline', tone: 'indigo' }}
      title={name}
      description={aliasesText(t, ingredient)}
      descriptionLines={3}
      trailing={
        !isActive && <StatusChip size="sm" variant="outline" label={t('substitutes.ingredients.inactive')} />
      }
      chevron={Boolean(onOpen)}
      onPress={onOpen && (() => onOpen(ingredient))}
      testID={`ingredient-${id}`}
    />
  );
});

interface NoIngredientsProps {
  term: string;
  filter: IngredientFilter;
  /**
   * Empties the search text and leaves the filter as it is.
   */
  onClear: () => void;
}

function NoIngredients({ term, filter, onClear }: NoIngredientsProps) {
  const t = useT();
  const isManager = canManageSubstitutes(useAuth());
  // The search is looked at before the filter. With "xyz" typed under the inactive filter, the
  // user is told that nothing matches and can clear the search, instead of reading that no
  // ingredient is out of use.
  if (term) {
    return (
      <EmptyState
        icon="magnify-close"
        title={t('substitutes.ingredients.noMatch')}
        body={t('substitutes.ingredients.noMatchBody')}
        actionLabel={t('substitutes.ingredients.clearSearch')}
        onAction={onClear}
        actionTestID="ingredients-clear"
      />
    );
  }
  // Without a search, an empty inactive list is an ordinary state and offers no action. The other
  // text depends on whether the user may add ingredients.
  return filter === 'inactive' ? (
    <EmptyState
      tone="neutral"
      icon="archive-outline"
      title={t('substitutes.ingredients.inactiveEmptyTitle')}
      body={t('substitutes.ingredients.inactiveEmptyBody')}
    />
  ) : (
    <EmptyState
      icon="flask-outline"
      title={t('substitutes.ingredients.emptyTitle')}
      body={t(isManager ? 'substitutes.ingredients.emptyManage' : 'substitutes.ingredients.emptyView')}
    />
  );
}
