/*
 * Lets the user choose the GST registration of a branch from those that fit its draft, or add one
 * in a dialog when none does. The choice itself belongs to the form and goes out through
 * `onChange`; only the open dialog is state of this card. A registration that was added goes
 * through `choose`, which renews the list before it selects.
 */
import { useState } from 'react';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { SelectField } from '@/components/fields/SelectField';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { offeredRegistrations, type BranchFields } from './branchFields';
import type { GstRegistration } from '../registrations/gstRegistration';
import { RegistrationDialog, type RegistrationTask } from '../registrations/RegistrationDialog';

interface BranchRegistrationCardProps {
  fields: BranchFields;
  registrations: readonly GstRegistration[];
  /**
   * Only awaited; the renewed list comes in through `registrations`.
   */
  reload: () => Promise<unknown>;
  canEdit: boolean;
  error: string | undefined;
  onChange: (id: string) => void;
}

/**
 * One object for all renders, as nothing in it depends on the branch.
 */
const NEW_REGISTRATION: RegistrationTask = { mode: 'add' };

/** Under which GSTIN the branch bills; one that is missing can be added at once. */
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
  // A registration belongs to the whole business, so the right to edit the branch isn't enough.
  const canAdd = canEdit && canOrgWide('settings.manage');

  /** One of another state is kept, but isn't the branch's. */
  const choose = async ({ id, stateCode: registeredIn }: GstRegistration) => {
    // The dialog goes at once and doesn't wait for the list.
    setIsAdding(false);
    // Comes before the choice, so that the select can already have an option for the new id.
    await reload();
    // For a branch in state 27, a registration of 27 is chosen, while one of 30 leaves the choice
    // unchanged.
    if (registeredIn === stateCode) onChange(id);
  };

  // The select stays disabled until the address has a state. The add button needs a state as well,
  // and goes away as soon as there is a registration to offer.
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
