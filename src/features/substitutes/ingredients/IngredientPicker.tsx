import { useEffect, useRef, useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { FormError } from '@/components/feedback/FormError';
import { TopProgress } from '@/components/feedback/TopProgress';
import { ListRow } from '@/components/lists/ListRow';
import { AppDialog } from '@/components/overlays/AppDialog';
import type { DialogControl } from '@/components/overlays/OpenModal';
import { useOpening } from '@/components/overlays/useOpening';
import { EmptyState } from '@/components/states/EmptyState';
import { useSavedOnce } from '@/data/useSavedOnce';
import { useSearch } from '@/data/useSearch';
import { AppSearch } from '@/devices/search/AppSearch';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { createIngredient, findIngredients, isNamed, type Ingredient } from './ingredient';
import { aliasesText } from './ingredientTexts';
import { canManageSubstitutes } from '../access';

interface IngredientPickerProps extends DialogControl {
  /** What each opening begins with. */
  initialSearch?: string;
  onPick: (ingredient: Ingredient) => void;
}

/** Finds an ingredient by any of its names, or adds it. It closes when its caller says so. */
export function IngredientPicker({ visible, initialSearch = '', onPick, onDismiss }: IngredientPickerProps) {
  const t = useT();
  const auth = useAuth();
  const opening = useOpening(visible);
  const [typed, setTyped] = useState({ opening, text: '' });
  const text = typed.opening === opening ? typed.text : initialSearch;
  const name = text.trim();
  const search = useSearch(text, (term) => findIngredients(auth.api, term), { enabled: visible });
  const adding = useSavedOnce(t('substitutes.ingredients.maybeSaved'));
  /** For which opening something was added last; what came of it concerns no other. */
  const [addedIn, setAddedIn] = useState(0);
  const openNow = useRef(0);
  useEffect(() => {
    openNow.current = visible ? opening : 0;
  }, [visible, opening]);

  const found = search.found ?? [];
  const inUse = found.filter(({ isActive }) => isActive);
  const isManager = canManageSubstitutes(auth);
  const canAdd =
    isManager && name !== '' && search.found !== undefined && !found.some((known) => isNamed(known, name));

  const add = async () => {
    setAddedIn(opening);
    const added = await adding.run((key) => createIngredient(auth.api, { name, aliases: [] }, key));
    if (added && openNow.current === opening) onPick(added);
  };

  return (
    <AppDialog
      picker
      scroll
      fill
      visible={visible}
      title={t('substitutes.ingredients.pickerTitle')}
      cancelLabel={t('common.actions.close')}
      onDismiss={onDismiss}
      header={
        <>
          <AppSearch
            autoFocus
            value={text}
            onChangeText={(changed) => setTyped({ opening, text: changed })}
            placeholder={t('substitutes.ingredients.pickerSearch')}
            loading={search.searching}
            testID="ingredient-picker-search"
          />
          <TopProgress visible={search.searching} />
        </>
      }
      testID="ingredient-picker"
    >
      <FormError message={formMessage(search.error ?? (addedIn === opening ? adding.error : null))} />
      {inUse.map((ingredient) => (
        <ListRow
          key={ingredient.id}
          title={ingredient.name}
          description={aliasesText(ingredient)}
          onPress={() => onPick(ingredient)}
          testID={`ingredient-pick-${ingredient.id}`}
        />
      ))}
      {canAdd && (
        <ListRow
          leading={{ icon: 'plus-circle-outline' }}
          title={t('substitutes.ingredients.createTitle', { name })}
          titleLines={3}
          description={t('substitutes.ingredients.createHint')}
          descriptionLines={3}
          disabled={adding.busy}
          onPress={() => void add()}
          testID="ingredient-picker-create"
        />
      )}
      {!search.searching && !search.error && inUse.length === 0 && !canAdd && (
        <EmptyState
          compact
          icon="flask-outline"
          title={t(name ? 'substitutes.ingredients.noMatch' : 'substitutes.ingredients.emptyTitle')}
          body={t(
            isManager
              ? 'substitutes.ingredients.pickerEmptyManage'
              : 'substitutes.ingredients.pickerEmptyView',
          )}
        />
      )}
    </AppDialog>
  );
}
