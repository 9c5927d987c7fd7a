import { memo, useState } from 'react';

import { StatusChip } from '@/components/display/StatusChip';
import { Fab } from '@/components/layout/Fab';
import { FilterChips } from '@/components/lists/FilterChips';
import { ListHeaderFrame } from '@/components/lists/ListHeaderFrame';
import { ListRow } from '@/components/lists/ListRow';
import { PagedFooter } from '@/components/lists/PagedFooter';
import { pagePaths } from '@/components/lists/pagePaths';
import { sectionedList } from '@/components/lists/sectionedList';
import { useDebouncedValue } from '@/components/lists/useDebouncedValue';
import { usePagedList } from '@/components/lists/usePagedList';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { LockedScreen } from '@/components/states/LockedScreen';
import { AppSearch } from '@/devices/search/AppSearch';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import { INGREDIENTS, type Ingredient } from './ingredient';
import { aliasesText } from './ingredientTexts';
import { canManageSubstitutes } from '../access';

/** The active substances that compositions are made of, with the other names that labels use. */
export function IngredientsScreen({ navigation }: ScreenProps<'Ingredients'>) {
  const t = useT();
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
  const [search, setSearch] = useState('');
  const [filter, setFilter] = useState<'active' | 'inactive'>('active');
  const isInactive = filter === 'inactive';
  const term = useDebouncedValue(search.trim());
  const { query, loadMore, loadingMore, moreError } = usePagedList<Ingredient>(
    pagePaths(INGREDIENTS, { includeInactive: isInactive, search: term }),
    [filter, term],
  );
  const edit = (ingredient: Ingredient) => navigation.navigate('IngredientForm', { ingredient });

  return (
    <DataScreen
      testID="ingredients-screen"
      query={query}
      refreshable
      contentGap={0}
      header={
        <ListHeaderFrame>
          <AppSearch
            value={search}
            onChangeText={setSearch}
            placeholder={t('substitutes.ingredients.search')}
            loading={query.switching}
            testID="ingredients-search"
          />
          <FilterChips
            accessibilityLabel={t('substitutes.ingredients.filterLabel')}
            options={[
              { value: 'active', label: t('substitutes.ingredients.filterActive') },
              { value: 'inactive', label: t('substitutes.ingredients.filterInactive') },
            ]}
            value={filter}
            onChange={setFilter}
            testID="ingredients-filter"
          />
        </ListHeaderFrame>
      }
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
      listKey={`${filter} ${term}`}
      list={({ items, totalCount }) =>
        sectionedList({
          sections: [
            { key: 'ingredients', items: isInactive ? items.filter(({ isActive }) => !isActive) : items },
          ],
          keyOf: ({ id }) => id,
          renderRow: (ingredient) => (
            <IngredientRow ingredient={ingredient} onOpen={isManager ? edit : undefined} />
          ),
          empty: <NoIngredients term={term} isInactive={isInactive} onClear={() => setSearch('')} />,
          footer: (
            <PagedFooter
              loaded={items.length}
              total={totalCount}
              filtered={isInactive}
              noun={t('substitutes.ingredients.noun')}
              busy={loadingMore}
              error={moreError}
              onLoadMore={() => void loadMore()}
              testID="ingredients-load-more"
            />
          ),
        })
      }
    />
  );
}

interface IngredientRowProps {
  ingredient: Ingredient;
  /** For who may change it. */
  onOpen?: (ingredient: Ingredient) => void;
}

const IngredientRow = memo(function IngredientRow({ ingredient, onOpen }: IngredientRowProps) {
  const t = useT();
  const { id, name, isActive } = ingredient;
  return (
    <ListRow
      leading={{ icon: 'flask-outline', tone: 'indigo' }}
      title={name}
      description={aliasesText(ingredient)}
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
  isInactive: boolean;
  onClear: () => void;
}

function NoIngredients({ term, isInactive, onClear }: NoIngredientsProps) {
  const t = useT();
  const isManager = canManageSubstitutes(useAuth());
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
  return isInactive ? (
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
