import { useState } from 'react';

import { fieldErrors, formMessage } from '@/api/formErrors';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { DateField } from '@/components/fields/DateField';
import { AppDialog } from '@/components/overlays/AppDialog';
import { useOpening } from '@/components/overlays/useOpening';
import { useSavedOnce } from '@/data/useSavedOnce';
import { isIsoDate } from '@/format/dates';
import { optional } from '@/format/typed';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import {
  addGstRegistration,
  cancelRegistration,
  saveRegistrationNames,
  type GstRegistration,
} from './gstRegistration';

/** A new registration, another name for one, or its end. */
export type RegistrationTask = { mode: 'add' } | { mode: 'edit' | 'cancel'; registration: GstRegistration };

interface RegistrationDialogProps {
  /** Null while nothing is asked. */
  task: RegistrationTask | null;
  onDone: (changed: GstRegistration, mode: RegistrationTask['mode']) => void;
  onDismiss: () => void;
}

/** Keeps its last task while it closes. */
export function RegistrationDialog({ task, ...handlers }: RegistrationDialogProps) {
  const [last, setLast] = useState<RegistrationTask>({ mode: 'add' });
  if (task && task !== last) setLast(task);
  const opening = useOpening(task !== null);
  return <TaskDialog key={opening} visible={task !== null} task={task ?? last} {...handlers} />;
}

interface TaskDialogProps extends RegistrationDialogProps {
  visible: boolean;
  task: RegistrationTask;
}

function TaskDialog({ visible, task, onDone, onDismiss }: TaskDialogProps) {
  const t = useT();
  const { api } = useAuth();
  const { run, busy, error } = useSavedOnce(t('setup.common.maybeSaved'));
  const registration = task.mode === 'add' ? null : task.registration;
  const [fields, setFields] = useState({
    gstin: '',
    legalName: registration?.legalName ?? '',
    tradeName: registration?.tradeName ?? '',
    effectiveFrom: '',
    cancelledFrom: '',
  });
  const [isDateWrong, setIsDateWrong] = useState(false);
  const errors = fieldErrors(error);
  const { mode } = task;

  const send = (idempotencyKey: string) => {
    const names = { legalName: fields.legalName.trim(), tradeName: optional(fields.tradeName) };
    if (task.mode === 'edit') return saveRegistrationNames(api, task.registration, names);
    if (task.mode === 'cancel') return cancelRegistration(api, task.registration, fields.cancelledFrom);
    const { gstin, effectiveFrom } = fields;
    return addGstRegistration(
      api,
      { gstin: gstin.trim().toUpperCase(), ...names, effectiveFrom },
      idempotencyKey,
    );
  };

  const confirm = async () => {
    const date = { add: fields.effectiveFrom, edit: null, cancel: fields.cancelledFrom }[mode];
    const isWrong = date !== null && !isIsoDate(date);
    setIsDateWrong(isWrong);
    const changed = isWrong ? undefined : await run(send);
    if (changed) onDone(changed, mode);
  };

  const field = (name: keyof typeof fields) => ({
    value: fields[name],
    onChangeText: (typed: string) => setFields((now) => ({ ...now, [name]: typed })),
    error: errors[name],
  });
  const dateField = (name: 'effectiveFrom' | 'cancelledFrom') => {
    const { onChangeText, error: refused, value } = field(name);
    return {
      value,
      error: isDateWrong ? t('setup.gst.enterDate') : refused,
      onChangeText(typed: string) {
        setIsDateWrong(false);
        onChangeText(typed);
      },
    };
  };

  return (
    <AppDialog
      scroll
      visible={visible}
      title={t(`setup.gst.dialog.${mode}.title`)}
      confirmLabel={t(`setup.gst.dialog.${mode}.confirm`)}
      loading={busy}
      onConfirm={() => void confirm()}
      onDismiss={onDismiss}
      confirmTestID="gst-confirm"
    >
      {mode === 'add' && (
        <AppTextInput
          {...field('gstin')}
          label="GSTIN"
          helper={t('setup.gst.gstinHint')}
          autoCapitalize="characters"
          maxLength={15}
          testID="gst-gstin"
        />
      )}
      {mode !== 'cancel' && (
        <>
          <AppTextInput {...field('legalName')} label={t('setup.gst.legalName')} testID="gst-legal-name" />
          <AppTextInput {...field('tradeName')} label={t('setup.gst.tradeName')} testID="gst-trade-name" />
        </>
      )}
      {mode === 'add' && (
        <DateField
          {...dateField('effectiveFrom')}
          label={t('setup.gst.effectiveFrom')}
          helper={t('setup.gst.effectiveFromHint')}
          quickPicks={[]}
          testID="gst-effective-from"
        />
      )}
      {mode === 'cancel' && (
        <>
          <InfoNote tone="warning">{t('setup.gst.cancelNote', { gstin: registration?.gstin })}</InfoNote>
          <DateField
            {...dateField('cancelledFrom')}
            label={t('setup.gst.cancelledFromLabel')}
            helper={t('setup.gst.cancelledFromHint')}
            testID="gst-cancelled-from"
          />
        </>
      )}
      <FormError message={formMessage(error)} />
    </AppDialog>
  );
}
