/*
 * Shows the retention policy for all pharmacies together with the state of the archive storage,
 * and offers two ways to change it: a form for the numbers and the daily run, and a confirmed
 * switch of dryRunOnly. Both end in savePolicy, which sends the whole policy with the changes laid
 * over it, so a request also carries the version that was last loaded. After a save, onSaved has
 * the policies loaded again; the card holds no copy of them, just whether the form is open.
 */
import { useState } from 'react';

import { AppButton } from '@/components/buttons/AppButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { FieldsDialog } from '@/components/overlays/FieldsDialog';
import { useRecordAction } from '@/data/useRecordAction';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';
import { useAppTheme } from '@/theme/useAppTheme';

import {
  freeSpace,
  POLICY_NUMBERS,
  policyChanges,
  policyFields,
  savePolicy,
  type ArchiveStorage,
  type Policies,
  type PolicyChanges,
  type RetentionPolicy,
} from './retentionPolicy';

interface PolicyCardProps {
  policies: Policies;
  onOpenHolds: () => void;
  /** Loads the policies again. */
  onSaved: () => Promise<unknown>;
}

/** What happens to old years, for all pharmacies, and whether anything of them may be deleted. */
export function PolicyCard({ policies, onOpenHolds, onSaved }: PolicyCardProps) {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  const { global: policy, storage } = policies;
  const [isEditing, setIsEditing] = useState(false);

  // Both ways of saving end here. The reload is not awaited, so the form and the confirmation need
  // not wait for the fresh policies.
  const tellSaved = () => {
    show(t('platform.retention.policy.saved'), { tone: 'success' });
    void onSaved();
  };
  // The new value is the opposite of the one in the policy handed to ask: dryRunOnly true there
  // sends false. A refusal loads the policies again too, so that the next question starts from the
  // present version.
  const deletion = useRecordAction({
    send: (asked: RetentionPolicy) => savePolicy(api, asked, { dryRunOnly: !asked.dryRunOnly }),
    onDone: tellSaved,
    onRefused: onSaved,
  });
  // While a question is open, its own policy decides the wording, so the dialog keeps describing
  // what send will do even if a reload changes the card meanwhile. Dry runs only (true) means that
  // confirming allows deletion, hence the destructive look.
  const allows = (deletion.asked ?? policy).dryRunOnly;

  return (
    <>
      <InfoNote
        tone={policy.dryRunOnly ? 'info' : 'warning'}
        title={t(
          policy.dryRunOnly
            ? 'platform.retention.policy.dryRunOnlyTitle'
            : 'platform.retention.policy.deletionOnTitle',
        )}
        testID="retention-mode"
      >
        {t('platform.retention.policy.rule', { years: policy.yearsToKeep })}
      </InfoNote>
      <AppCard title={t('platform.retention.policy.title')} testID="retention-policy">
        <Text variant="bodyMedium">
          {t('platform.retention.policy.summary', {
            years: policy.yearsToKeep,
            batch: policy.batchSize,
            hour: policy.runAtHour,
            attempts: policy.maxAttempts,
          })}
        </Text>
        <Text variant="bodyMedium">
          {t(policy.enabled ? 'platform.retention.policy.dailyOn' : 'platform.retention.policy.dailyOff')}
        </Text>
        <StorageLine storage={storage} />
        <ButtonsRow>
          <AppButton
            variant="secondary"
            title={t('platform.retention.policy.edit')}
            onPress={() => setIsEditing(true)}
            testID="retention-policy-edit"
          />
          <AppButton
            variant={policy.dryRunOnly ? 'destructive' : 'secondary'}
            title={t(
              policy.dryRunOnly
                ? 'platform.retention.policy.allowDeletion'
                : 'platform.retention.policy.backToDryRun',
            )}
            onPress={() => deletion.ask(policy)}
            testID="retention-policy-deletion"
          />
          <AppButton
            variant="secondary"
            title={t('platform.retention.holds.open')}
            onPress={onOpenHolds}
            testID="retention-holds-open"
          />
        </ButtonsRow>
      </AppCard>
      <PolicyDialog
        visible={isEditing}
        onDismiss={() => setIsEditing(false)}
        policy={policy}
        reload={onSaved}
        onSave={async (changes) => {
          // The order matters: a refused save throws here, so the form stays open with what was
          // typed and no success is told. The error goes on to the dialog that awaits onSave.
          await savePolicy(api, policy, changes);
          setIsEditing(false);
          tellSaved();
        }}
      />
      <ConfirmDialog
        {...deletion.dialog}
        destructive={allows}
        title={t(
          allows ? 'platform.retention.policy.allowDeletionTitle' : 'platform.retention.policy.backToDryRun',
        )}
        message={t(
          allows
            ? 'platform.retention.policy.allowDeletionBody'
            : 'platform.retention.policy.backToDryRunBody',
        )}
        confirmLabel={t('platform.retention.policy.confirm')}
        confirmTestID="retention-deletion-dialog-confirm"
        testID="retention-deletion-dialog"
      />
    </>
  );
}

/**
 * Both the root and the key must be configured; with one of them missing, the line turns to the
 * error colour and gives neither space nor key.
 */
function StorageLine({ storage }: { storage: ArchiveStorage }) {
  const t = useT();
  const { colors } = useAppTheme();
  const isReady = storage.rootConfigured && storage.keyConfigured;
  return (
    <Text variant="bodyMedium" style={{ color: isReady ? colors.onSurfaceVariant : colors.error }}>
      {isReady
        ? t('platform.retention.storage.ready', { free: freeSpace(storage), key: storage.keyId })
        : t('platform.retention.storage.missing')}
    </Text>
  );
}

/**
 * The last part of each label's translation key. A number added to POLICY_NUMBERS needs an entry
 * here as well, for the form looks its label up by the same name.
 */
const LABELS = {
  yearsToKeep: 'years',
  batchSize: 'batch',
  runAtHour: 'hour',
  minFreeSpaceMb: 'freeSpace',
} as const;

interface PolicyDialogProps {
  visible: boolean;
  policy: RetentionPolicy;
  /**
   * Reaches FieldsDialog through the rest of the props, as visible and onDismiss do.
   */
  reload: () => Promise<unknown>;
  onDismiss: () => void;
  /**
   * Has to reject when the save fails, so that the dialog can tell a refusal from a success.
   */
  onSave: (changes: PolicyChanges) => Promise<void>;
}

/**
 * Turns the policy into texts and back: policyFields fills the form, policyChanges reads it. A
 * typed " 500 " becomes 500, "many" stays a text for the server to judge, and a word for the daily
 * run that isYes does not know counts as no.
 */
function PolicyDialog({ policy, onSave, ...dialog }: PolicyDialogProps) {
  const t = useT();
  return (
    <FieldsDialog
      {...dialog}
      title={t('platform.retention.policy.edit')}
      message={t('platform.retention.policy.editBody')}
      fields={[
        ...POLICY_NUMBERS.map((key) => ({
          key,
          label: t(`platform.retention.policy.${LABELS[key]}`),
          keyboardType: 'number-pad' as const,
          required: true,
        })),
        {
          key: 'enabled',
          label: t('platform.retention.policy.daily'),
          helper: t('platform.retention.policy.dailyHelper'),
        },
      ]}
      initial={policyFields(policy)}
      confirmLabel={t('platform.retention.policy.save')}
      onConfirm={(typed) => onSave(policyChanges(typed))}
      testID="retention-policy-dialog"
    />
  );
}
