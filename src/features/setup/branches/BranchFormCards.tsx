import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { RecordName } from '@/components/display/Heading';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { isCompleteAddress } from '@/components/fields/address';
import { AppTextInput, type AppTextInputProps } from '@/components/fields/AppTextInput';
import { ReadOnlyField } from '@/components/fields/ReadOnlyField';
import { SelectField } from '@/components/fields/SelectField';
import { FormGrid } from '@/components/layout/FormGrid';
import { FadeInView } from '@/components/motion/FadeInView';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import {
  isBranchCode,
  LONGEST_CODE,
  offeredRegistrations,
  typedCode,
  type Branch,
  type BranchFields,
  type TypedField,
} from './branch';
import { CodeTile } from './CodeTile';
import { firstInvoiceNumber } from '../numbering/numbering';
import type { GstRegistration } from '../registrations/gstRegistration';
import { RegistrationDialog, type RegistrationTask } from '../registrations/RegistrationDialog';

interface BranchHeaderProps {
  /** Null for a new one. */
  branch: Branch | null;
  fields: BranchFields;
  /** The chosen registration is in force. */
  isRegistered: boolean;
}

/** Whether the branch could bill if it were saved as it stands on the form. */
export function BranchHeader({ branch, fields, isRegistered }: BranchHeaderProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const hasAddress = isCompleteAddress(fields.address);
  const isClosed = branch?.isActive === false;

  function status(): string {
    if (isClosed) return t('setup.branchForm.inactive');
    return t(hasAddress && isRegistered ? 'setup.branchForm.ready' : 'setup.branchForm.canBillOnce');
  }

  return (
    <AppCard testID="branch-form-header">
      <View style={styles.head}>
        <CodeTile code={typedCode(fields) || 'NEW'} muted={isClosed} decorative={!branch} />
        <View style={styles.texts}>
          <RecordName>{fields.name.trim() || branch?.name || t('setup.branchForm.newBranch')}</RecordName>
          <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
            {status()}
          </Text>
        </View>
      </View>
      <View style={styles.pills}>
        <Pill label={t('setup.branchForm.pillAddress')} isDone={hasAddress} />
        <Pill label="GSTIN" isDone={isRegistered} />
        <Pill label={t('setup.branchForm.pillLicence')} isDone={fields.drugLicenceNumbers.trim() !== ''} />
      </View>
    </AppCard>
  );
}

/** Comes in when it gets done while one looks on. */
function Pill({ label, isDone }: { label: string; isDone: boolean }) {
  const t = useT();
  const [wasDone] = useState(isDone);
  return isDone ? (
    <FadeInView enabled={!wasDone} duration="fast" from={{ opacity: 0.4, scale: 0.8, translateY: 0 }}>
      <StatusChip
        tone="success"
        icon="check-circle"
        label={label}
        accessibilityLabel={t('setup.branchForm.pillDone', { label })}
      />
    </FadeInView>
  ) : (
    <StatusChip
      variant="outline"
      icon="checkbox-blank-circle-outline"
      label={label}
      accessibilityLabel={t('setup.branchForm.pillMissing', { label })}
    />
  );
}

interface BranchIdentityCardProps {
  /** The code is on its documents from the first day: it can't be changed later. */
  isNew: boolean;
  fields: BranchFields;
  canEdit: boolean;
  /** For the text field of that name; the return key goes on to `next`. */
  text: (name: TypedField, next?: TypedField) => Partial<AppTextInputProps>;
}

/** What the branch is called, and how it can be reached. */
export function BranchIdentityCard({ isNew, fields, canEdit, text }: BranchIdentityCardProps) {
  const t = useT();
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
                maxLength={LONGEST_CODE}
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
  reload: () => Promise<unknown>;
  canEdit: boolean;
  error: string | undefined;
  onChange: (id: string) => void;
}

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
  const canAdd = canEdit && canOrgWide('settings.manage');

  /** One of another state is kept, but isn't the branch's. */
  const choose = async ({ id, stateCode: registeredIn }: GstRegistration) => {
    setIsAdding(false);
    await reload();
    if (registeredIn === stateCode) onChange(id);
  };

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

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  texts: { flex: 1 },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm, marginTop: spacing.md },
});
