/*
 * Creates a substitution group or edits an existing one with the same form. Control passes through
 * three layers: the screen checks the permission, LoadedForm fetches the group if the route names
 * one, and GroupForm holds the draft and saves it. Each layer mounts the next only once its own
 * condition is met, so GroupForm can take its starting values from a group that is already there.
 * Within GroupForm, whether base is null decides between creating and saving, in the calls as well
 * as in the texts.
 */
import { useState } from 'react';

import { fieldErrors, formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { useFieldFaults } from '@/components/fields/useFieldFaults';
import { useLeaveGuard } from '@/components/fields/useLeaveGuard';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { DataScreen } from '@/components/states/DataScreen';
import { LockedScreen } from '@/components/states/LockedScreen';
import { useDraft } from '@/data/useDraft';
import type { ScreenQuery } from '@/data/useScreenData';
import { useScreenData } from '@/data/useScreenData';
import { ProductPicker } from '@/features/catalog/picker/ProductPicker';
import type { Product } from '@/features/catalog/products/product';
import { optional } from '@/format/typed';
import { useT } from '@/i18n/useLanguage';
import { leaveForm } from '@/navigation/leaveForm';
import type { ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import {
  changeNeedsApproval,
  createGroup,
  fetchGroup,
  groupFields,
  MAX_MEMBERS,
  MAX_NAME_LENGTH,
  MAX_NOTES_LENGTH,
  MIN_MEMBERS,
  saveGroup,
  type SubstitutionGroup,
} from './substitutionGroup';
import { canManageSubstitutes } from '../access';

/** Makes a group, or changes one. */
export function SubstitutionGroupFormScreen(screen: ScreenProps<'SubstitutionGroupForm'>) {
  const t = useT();
  return canManageSubstitutes(useAuth()) ? (
    <LoadedForm {...screen} />
  ) : (
    <LockedScreen
      title={t('substitutes.groups.formLockedTitle')}
      body={t('substitutes.groups.formLockedBody')}
      testID="group-form"
    />
  );
}

function LoadedForm({ navigation, route }: ScreenProps<'SubstitutionGroupForm'>) {
  const t = useT();
  const { api } = useAuth();
  const id = route.params?.id;
  // Without an id nothing is requested: the query simply resolves to null, so that the hook can be
  // called unconditionally for new and existing groups alike.
  const group = useScreenData(async () => (id ? fetchGroup(api, id) : null), [id]);
  // The group's own name replaces the general word as soon as the data has arrived.
  useHeaderTitle(
    navigation,
    id ? (group.data?.name ?? t('substitutes.groups.group')) : t('substitutes.groups.newGroup'),
  );

  // An existing group must be loaded before GroupForm mounts, or its draft would start out as that
  // of a new group and submitting would create one. Until then DataScreen presents the state of
  // the query. A new group passes straight through, since it has nothing to wait for.
  if (id && !group.data)
    return <DataScreen testID="group-form" query={group} skeleton="form" maxWidth="form" />;
  return <GroupForm query={group} group={group.data ?? null} navigation={navigation} route={route} />;
}

interface GroupFormProps extends ScreenProps<'SubstitutionGroupForm'> {
  /**
   * The form reads the query's state and reloads it but does not write to it; the loaded group
   * comes separately through the group prop.
   */
  query: Omit<ScreenQuery<unknown>, 'setData'>;
  /** Null for a new one. */
  group: SubstitutionGroup | null;
}

/**
 * Fields whose errors can be shown beside an input. The member list has no input of its own, so a
 * fault in productIds goes to the FormError at the top, where it takes precedence over the general
 * message.
 */
const TEXT_FIELDS = ['name', 'notes'] as const;

function GroupForm({ query, group, navigation, route }: GroupFormProps) {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  // base is the group the draft is compared with and saved against, and is null for a new one.
  // Further down the code asks base, not the group prop, so that the approval check, the request
  // and the button all go by the same group.
  const { base, fields, isChanged, change, save } = useDraft(group, groupFields, {
    reload: query.reload,
    maybeSaved: t('substitutes.groups.maybeSaved'),
    // The typed name is trimmed as it is on saving, so ' Allergy ' reads as 'substitution group
    // Allergy'.
    about: (typed) => (group ? '' : `substitution group ${typed.name.trim()}`),
    secondOne: 'refused',
  });
  const { members } = fields;
  // Leaving is guarded while the draft has changes; submit has to lift this guard itself after a
  // successful save.
  const { allowLeave, leaveDialog } = useLeaveGuard(navigation, isChanged);
  const { field } = useFieldFaults(save.error, TEXT_FIELDS);
  const [isPicking, setIsPicking] = useState(false);

  // Trimmed once for both the button and the request: a name of spaces counts as missing and keeps
  // the button disabled. The button also needs MIN_MEMBERS products and, for an existing group, at
  // least one change.
  const name = fields.name.trim();
  const productIds = members.map(({ productId }) => productId);
  // Only an approved group can lose its approval. The form cannot switch a group on or off, so
  // isActive is passed unchanged and the answer depends on the products: renaming an approved
  // group leaves this false, removing one of its two members makes it true.
  const needsApproval =
    base?.status === 'Approved' && changeNeedsApproval(base, { productIds, isActive: base.isActive });

  // The picker closes first, so it is gone in both outcomes. A product already in the group is
  // announced and not added again, which keeps productId unique; the rows use it as their React
  // key and removal filters by it, so a duplicate would vanish together with its twin.
  const add = (product: Product) => {
    setIsPicking(false);
    if (productIds.includes(product.id)) {
      show(t('substitutes.groups.alreadyIn', { name: product.name }));
      return;
    }
    const { id: productId, composition } = product;
    // Builds a new array with the product at the end instead of pushing onto the draft's own, and
    // uses the product id as the entry's key as well.
    change({ members: [...members, { key: productId, productId, name: product.name, composition }] });
  };

  // Sends the draft and leaves the form only if that worked.
  const submit = async () => {
    const input = { name, notes: optional(fields.notes), productIds };
    // The key from save.run goes to createGroup only. An existing group is saved against base, and
    // its isActive is sent along as it was, because this form has no control for it.
    const saved = await save.run((key) =>
      base ? saveGroup(api, base, { ...input, isActive: base.isActive }) : createGroup(api, input, key),
    );
    // Without a result the user stays on the form with the draft as typed, and save.error feeds
    // the messages there.
    if (!saved) return;
    // needsApproval is the value from the render in which the button was pressed, so the message
    // describes the draft that was sent.
    const edited = needsApproval ? 'substitutes.groups.savedReapproval' : 'substitutes.groups.saved';
    show(t(base ? edited : 'substitutes.groups.created'), { tone: 'success' });
    // Must come before leaveForm: otherwise the guard could still take the saved draft for unsaved
    // changes and hold the user back.
    allowLeave();
    // After an edit the form is simply left. A new group has no page behind the form yet, so its
    // page is named as the destination, with the id the server gave it.
    if (base) leaveForm({ navigation, route });
    else leaveForm({ navigation, route }, 'SubstitutionGroup', { id: saved.id });
  };

  return (
    <DataScreen
      testID="group-form"
      query={query}
      maxWidth="form"
      footer={
        <StickyActionBar
          summary={
            <Text variant="bodyMedium" testID="group-form-count">
              {t('substitutes.groups.products', { count: members.length })}
            </Text>
          }
        >
          <AppButton
            large
            icon="check"
            title={t(base ? 'substitutes.groups.save' : 'substitutes.groups.create')}
            loading={save.busy}
            disabled={!name || members.length < MIN_MEMBERS || (base !== null && !isChanged)}
            onPress={() => void submit()}
            testID="group-save"
          />
        </StickyActionBar>
      }
    >
      {() => (
        <>
          <FormError
            message={fieldErrors(save.error).productIds ?? formMessage(save.error)}
            testID="group-form-error"
          />
          <AppCard icon="swap-horizontal" title={t('substitutes.groups.group')}>
            <AppTextInput
              {...field('name', 'notes')}
              label={t('substitutes.groups.name')}
              helper={t('substitutes.groups.nameHelper')}
              value={fields.name}
              onChangeText={(typed) => change({ name: typed })}
              maxLength={MAX_NAME_LENGTH}
              testID="group-name"
            />
            <AppTextInput
              {...field('notes')}
              multiline
              label={t('substitutes.groups.notes')}
              helper={t('substitutes.groups.notesHelper')}
              value={fields.notes}
              onChangeText={(typed) => change({ notes: typed })}
              maxLength={MAX_NOTES_LENGTH}
              testID="group-notes"
            />
          </AppCard>
          <ListGroup
            title={t('substitutes.groups.members')}
            subtitle={t('substitutes.groups.membersRange', { min: MIN_MEMBERS, max: MAX_MEMBERS })}
            headerAction={{
              label: t('substitutes.groups.addProduct'),
              onPress: () => setIsPicking(true),
              testID: 'group-add-member',
            }}
          >
            {members.length === 0 && (
              <ListRow
                title={t('substitutes.groups.noMembers')}
                description={t('substitutes.groups.noMembersHint')}
                descriptionLines={2}
              />
            )}
            {members.map(({ productId, name: product, composition }) => (
              <ListRow
                key={productId}
                leading={{ icon: 'pill', tone: 'teal' }}
                title={product}
                titleLines={4}
                description={composition}
                descriptionLines={3}
                trailing={
                  <AppIconButton
                    icon="close"
                    accessibilityLabel={t('substitutes.groups.remove', { name: product })}
                    onPress={() =>
                      change({ members: members.filter((member) => member.productId !== productId) })
                    }
                    testID={`group-remove-${productId}`}
                  />
                }
                testID={`group-form-member-${productId}`}
              />
            ))}
          </ListGroup>
          {needsApproval && (
            <InfoNote tone="warning" testID="group-reapproval">
              {t('substitutes.groups.reapprovalNote')}
            </InfoNote>
          )}
          {!base && <InfoNote compact>{t('substitutes.groups.newGroupNote')}</InfoNote>}
          <ProductPicker
            visible={isPicking}
            title={t('substitutes.groups.pickerTitle')}
            onPick={add}
            onDismiss={() => setIsPicking(false)}
          />
          {leaveDialog}
        </>
      )}
    </DataScreen>
  );
}
