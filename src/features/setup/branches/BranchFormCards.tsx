/*
 * Draws two cards of the branch form: who the branch is, and under which GST registration it
 * bills. Neither keeps what is typed: values come in as `fields` and changes go out through `text`
 * and `onChange`, so the form above owns the draft. The registration card keeps only whether its
 * dialog is open. After the dialog has added a registration, the card reloads the list, looks the
 * new one up in the answer and chooses it if its state fits.
 */
import { useState } from 'react';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { AppTextInput, type AppTextInputProps } from '@/components/fields/AppTextInput';
import { ReadOnlyField } from '@/components/fields/ReadOnlyField';
import { SelectField } from '@/components/fields/SelectField';
import { FormGrid } from '@/components/layout/FormGrid';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import {
  isBranchCode,
  LONGEST_CODE,
  offeredRegistrations,
  typedCode,
  type BranchFields,
  type TypedField,
} from './branch';
import { firstInvoiceNumber } from '../numbering/numberingSeries';
import type { GstRegistration } from '../registrations/gstRegistration';
import { RegistrationDialog, type RegistrationTask } from '../registrations/RegistrationDialog';

interface BranchIdentityCardProps {
  /** Whether the branch is new. Its code is on its documents from the first day, so it can't be changed later. */
  isNew: boolean;
  /**
   * The draft as it stands, with unsaved changes.
   */
  fields: BranchFields;
  /**
   * False turns the fields into read-only text, where the code is shown too; in the editable form
   * a code field appears only for a new branch.
   */
  canEdit: boolean;
  /** For the text field of that name; the return key goes on to `next`. */
  text: (name: TypedField, next?: TypedField) => Partial<AppTextInputProps>;
}

/** The name, code and phone number of a branch. */
export function BranchIdentityCard({ isNew, fields, canEdit, text }: BranchIdentityCardProps) {
  const t = useT();
  // The preview is built from the normalized code rather than the raw text: typing "b1 " shows a
  // first invoice number with B1 in it. While the code isn't valid yet, the helper explains the
  // format instead.
  const code = typedCode(fields);
  return (
    <AppCard icon="storefront-outline" title={t('setup.branchForm.identity')}>
      {canEdit ? (
        <FormGrid>
          {isNew && (
            <FormGrid.Full>
              <AppTextInput
                {...text('code', 'name')}
                label={t('setup.branchForm.code')}
                helper={
                  isBranchCode(code)
                    ? t('setup.branchForm.firstInvoice', { number: firstInvoiceNumber(code) })
                    : t('setup.branchForm.codeHelp')
                }
                autoCapitalize="characters"
                codeLength={LONGEST_CODE}
              />
            </FormGrid.Full>
          )}
          <AppTextInput {...text('name', 'phone')} label={t('setup.branchForm.name')} />
          <AppTextInput
            {...text('phone')}
            label={t('setup.branchForm.phoneOptional')}
            keyboardType="phone-pad"
          />
          <FormGrid.Full>
            <AppTextInput
              {...text('drugLicenceNumbers')}
              label={t('setup.branchForm.licenceOptional')}
              helper={t('setup.branchForm.licenceHint')}
              multiline
            />
          </FormGrid.Full>
        </FormGrid>
      ) : (
        <FormGrid>
          <ReadOnlyField label={t('setup.branchForm.code')} value={fields.code} />
          <ReadOnlyField label={t('setup.branchForm.name')} value={fields.name} />
          <ReadOnlyField label={t('setup.branchForm.phone')} value={fields.phone} />
          <ReadOnlyField label={t('setup.branchForm.licence')} value={fields.drugLicenceNumbers} />
        </FormGrid>
      )}
    </AppCard>
  );
}

interface BranchRegistrationCardProps {
  fields: BranchFields;
  registrations: readonly GstRegistration[];
  /**
   * Gives the fresh list, or undefined when there is none to give; `choose` depends on that
   * answer.
   */
  reload: () => Promise<{ registrations: readonly GstRegistration[] } | undefined>;
  canEdit: boolean;
  error: string | undefined;
  /**
   * Gets the empty string when "none yet" is picked.
   */
  onChange: (id: string) => void;
}

/**
 * Kept outside the component, so the dialog gets the same task object with every render.
 */
const NEW_REGISTRATION: RegistrationTask = { mode: 'add' };

/** The GSTIN under which a branch bills; one that is missing can be added at once. */
export function BranchRegistrationCard({
  fields,
  registrations,
  reload,
  canEdit,
  error,
  onChange,
}: BranchRegistrationCardProps) {
  const t = useT();
  const { canOrgWide } = useAuth();
  const [isAdding, setIsAdding] = useState(false);
  const { stateCode } = fields.address;
  const offered = offeredRegistrations(registrations, fields);
  // Adding needs two rights: to edit this branch, and to manage settings for the whole business,
  // since a registration isn't tied to one branch.
  const canAdd = canEdit && canOrgWide('settings.manage');

  /**
   * Takes a registration that was just added. One of another state is kept by the business, but the branch doesn't
   * get it.
   */
  const choose = async (gstin: string) => {
    // Closes before the wait, so the dialog doesn't stay up while the list loads.
    setIsAdding(false);
    // The dialog hands over only a GSTIN, while the branch stores an id. The id is looked up in
    // the answer of `reload`, because `registrations` in this closure is still the list from
    // before the adding.
    const added = (await reload())?.registrations.find((registration) => registration.gstin === gstin);
    // With a branch in state 27, an added registration of 27 is chosen and one of 30 is not. If
    // the reload gave nothing or the GSTIN isn't in it, `added` is undefined and the choice stays
    // as it was.
    if (added?.stateCode === stateCode) onChange(added.id);
  };

  // Without a state nothing can be chosen, and the helper asks for the state first. The button to
  // add one shows only when a state is set and no registration is on offer for it.
  return (
    <AppCard icon="card-account-details-outline" title="GST">
      <SelectField
        label={t('setup.branchForm.registration')}
        value={fields.gstRegistrationId}
        options={[
          { value: '', label: t('setup.branchForm.noneYet') },
          ...offered.map(({ id, gstin, legalName }) => ({ value: id, label: `${gstin} — ${legalName}` })),
        ]}
        onChange={onChange}
        disabled={!canEdit || !stateCode}
        helper={t(stateCode ? 'setup.branchForm.registrationHint' : 'setup.branchForm.chooseState')}
        error={error}
        testID="branch-registration"
      />
      {canAdd && stateCode !== '' && offered.length === 0 && (
        <AppButton
          size="sm"
          variant="text"
          icon="plus"
          title={t('setup.branchForm.addRegistration')}
          onPress={() => setIsAdding(true)}
          testID="branch-add-registration"
        />
      )}
      <RegistrationDialog
        visible={isAdding}
        task={NEW_REGISTRATION}
        registrations={registrations}
        reload={reload}
        onDone={(added) => void choose(added)}
        onDismiss={() => setIsAdding(false)}
      />
    </AppCard>
  );
}
