/*
 * Shows the form that adds an ingredient or edits the one passed in the route, or a locked screen
 * to users who may not manage substitutes. The route's ingredient seeds a draft, typing changes
 * the draft, and submitting turns its text into a name and a list of aliases. Whether the draft
 * has a base decides between updating and creating. A successful save shows a message, releases
 * the leave guard and then leaves the form; a failed one keeps the user here with the error.
 */
import { ApiError } from '@/api/ApiError';
import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { useFieldFaults } from '@/components/fields/useFieldFaults';
import { useLeaveGuard } from '@/components/fields/useLeaveGuard';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { LockedScreen } from '@/components/states/LockedScreen';
import { useDraft } from '@/data/useDraft';
import { useT } from '@/i18n/useLanguage';
import { leaveForm } from '@/navigation/leaveForm';
import type { ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import {
  createIngredient,
  fetchIngredient,
  ingredientFields,
  LONGEST_NAME,
  parseAliases,
  saveIngredient,
} from './ingredient';
import { canManageSubstitutes } from '../access';

const TEXT_FIELDS = ['name', 'aliases'] as const;

/**
 * The permission is checked out here so that the draft, the leave guard and the other hooks of the
 * form are set up only for users who may save.
 */
export function IngredientFormScreen(screen: ScreenProps<'IngredientForm'>) {
  const t = useT();
  return canManageSubstitutes(useAuth()) ? (
    <IngredientForm {...screen} />
  ) : (
    <LockedScreen
      title={t('substitutes.ingredients.formLockedTitle')}
      body={t('substitutes.ingredients.formLockedBody')}
      testID="ingredient-form-screen"
    />
  );
}

/** Adds an ingredient, or changes what it is called and whether it is in use. */
function IngredientForm({ navigation, route }: ScreenProps<'IngredientForm'>) {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  // Null means that a new ingredient is being added; the title, the button, the message and the
  // switch below all depend on it.
  const edited = route.params?.ingredient ?? null;
  useHeaderTitle(navigation, edited?.name ?? t('substitutes.ingredients.add'));
  const { base, fields, isChanged, change, save } = useDraft(edited, ingredientFields, {
    // Putting the fresh ingredient into the route params makes it the new edited value, with the
    // version that the next save must send. A new ingredient has nothing to load, and one that is
    // no longer found leaves the params as they are.
    reload: async () => {
      const ingredient = edited && (await fetchIngredient(api, edited.id));
      if (ingredient) navigation.setParams({ ingredient });
    },
    maybeSaved: t('substitutes.ingredients.maybeSaved'),
  });
  const { allowLeave, leaveDialog } = useLeaveGuard(navigation, isChanged);
  const { field } = useFieldFaults(save.error, TEXT_FIELDS);
  // A name of blanks only becomes empty here, which keeps the save button disabled.
  const name = fields.name.trim();
  // This refusal is shown under the name field, so the general error above the card is left empty
  // for it; otherwise the same sentence would appear twice.
  const isNameTaken = save.error instanceof ApiError && save.error.code === 'ingredient.name_taken';

  const submit = async () => {
    const names = { name, aliases: parseAliases(fields.aliases) };
    // Creating sends the key as its idempotency key, while updating relies on the id and version
    // in base. One resolves to an ingredient and the other to true, so the result is only tested
    // for being truthy.
    const saved = await save.run<unknown>((key) =>
      base
        ? saveIngredient(api, base, { ...names, isActive: fields.isActive })
        : createIngredient(api, names, key),
    );
    if (!saved) return;
    show(t(edited ? 'substitutes.ingredients.saved' : 'substitutes.ingredients.added'), { tone: 'success' });
    // The guard was set up with isChanged, so it has to be released before leaveForm navigates.
    allowLeave();
    leaveForm({ navigation, route });
  };

  // An edited ingredient can be saved only once something has changed, while a new one needs just
  // a name. The switch for being in use is left out for a new one because createIngredient sends
  // no isActive.
  return (
    <ScreenContainer
      testID="ingredient-form-screen"
      maxWidth="form"
      footer={
        <StickyActionBar>
          <AppButton
            large
            icon="check"
            title={t(edited ? 'substitutes.ingredients.save' : 'substitutes.ingredients.add')}
            loading={save.busy}
            disabled={!name || (edited !== null && !isChanged)}
            onPress={() => void submit()}
            testID="ingredient-save"
          />
        </StickyActionBar>
      }
    >
      <FormError message={isNameTaken ? null : formMessage(save.error)} />
      <AppCard icon="flask-outline" title={t('substitutes.ingredients.card')}>
        <AppTextInput
          {...field('name', 'aliases')}
          label={t('substitutes.ingredients.name')}
          helper={t('substitutes.ingredients.nameHelper')}
          value={fields.name}
          onChangeText={(typed) => change({ name: typed })}
          error={isNameTaken ? formMessage(save.error) : field('name').error}
          maxLength={LONGEST_NAME}
          autoCapitalize="words"
          testID="ingredient-name"
        />
        <AppTextInput
          {...field('aliases')}
          multiline
          numberOfLines={4}
          label={t('substitutes.ingredients.aliases')}
          helper={t('substitutes.ingredients.aliasesHelper')}
          value={fields.aliases}
          onChangeText={(typed) => change({ aliases: typed })}
          testID="ingredient-aliases"
        />
        {edited && (
          <SwitchRow
            label={t('substitutes.ingredients.inUse')}
            description={t('substitutes.ingredients.inUseHint')}
            value={fields.isActive}
            onValueChange={(isActive) => change({ isActive })}
            testID="ingredient-active"
          />
        )}
      </AppCard>
      <InfoNote compact tone="neutral">
        {t('substitutes.ingredients.uniqueNote')}
      </InfoNote>
      {leaveDialog}
    </ScreenContainer>
  );
}
