/*
 * Lets the user search for an ingredient in a dialog and hands the chosen one to the caller. The
 * typed text drives the search, and its answer decides both which rows are shown and whether a
 * manager is offered to create the typed name. A created ingredient goes through the same callback
 * as a picked one, but only while the opening in which it was requested is still showing.
 */
import { useEffect, useRef, useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { CardList } from '@/components/display/CardList';
import { FormError } from '@/components/feedback/FormError';
import { ListRow } from '@/components/lists/ListRow';
import type { DialogControl } from '@/components/overlays/OpenModal';
import { EmptyState } from '@/components/states/EmptyState';
import { useSavedOnce } from '@/data/useSavedOnce';
import { useSearch } from '@/data/useSearch';
import { SearchDialog, useSearchText } from '@/devices/search/SearchDialog';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { aliasesText, createIngredient, findIngredients, isNamed, type Ingredient } from './ingredient';
import { canManageSubstitutes } from '../access';

interface IngredientPickerProps extends DialogControl {
  /** What each opening begins with. */
  initialSearch?: string;
  /**
   * Called for a found ingredient and for one just created; the dialog does not hide itself
   * afterwards.
   */
  onPick: (ingredient: Ingredient) => void;
}

/** Finds an ingredient by any of its names, or adds it. It closes when its caller says so. */
export function IngredientPicker({ visible, initialSearch = '', onPick, onDismiss }: IngredientPickerProps) {
  const t = useT();
  const auth = useAuth();
  const { opening, text, setText } = useSearchText(visible, initialSearch);
  const name = text.trim();
  const search = useSearch(text, (term) => findIngredients(auth.api, term), { enabled: visible });
  const adding = useSavedOnce(t('substitutes.ingredients.maybeSaved'), `ingredient ${name}`, 'refused');
  /** For which opening something was added last; what came of it concerns no other. */
  const [addedIn, setAddedIn] = useState(0);
  // Holds the opening on show, or 0 while the dialog is closed. It is a ref because add waits for
  // the server and must then read the current value, not the one from the render in which it
  // started.
  const openNow = useRef(0);
  useEffect(() => {
    openNow.current = visible ? opening : 0;
  }, [visible, opening]);

  const found = search.found ?? [];
  const inUse = found.filter(({ isActive }) => isActive);
  const isManager = canManageSubstitutes(auth);
  // Creating waits for a search answer, since before it nobody knows whether the name exists. The
  // check runs over found rather than inUse, so a returned match that is out of use also blocks
  // it. Typing "pcm" offers no new ingredient when Paracetamol with the alias PCM was found.
  const canAdd =
    isManager && name !== '' && search.found !== undefined && !found.some((known) => isNamed(known, name));

  const add = async () => {
    setAddedIn(opening);
    const added = await adding.run((key) => createIngredient(auth.api, { name, aliases: [] }, key));
    // If the request began in opening 3 and the dialog was closed meanwhile, the ref holds 0, so
    // the late answer picks nothing.
    if (added && openNow.current === opening) onPick(added);
  };

  // A search error takes precedence over one from adding. The empty state needs a finished search
  // without an error and neither a row to pick nor one to create.
  return (
    <SearchDialog
      visible={visible}
      title={t('substitutes.ingredients.pickerTitle')}
      placeholder={t('substitutes.ingredients.pickerSearch')}
      text={text}
      onChangeText={setText}
      searching={search.searching}
      onDismiss={onDismiss}
      testID="ingredient-picker"
      searchTestID="ingredient-picker-search"
    >
      <FormError message={formMessage(search.error ?? (addedIn === opening ? adding.error : null))} />
      <CardList divided={false}>
        {inUse.map((ingredient) => (
          <ListRow
            dense
            key={ingredient.id}
            title={ingredient.name}
            description={aliasesText(t, ingredient)}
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
      </CardList>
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
    </SearchDialog>
  );
}
