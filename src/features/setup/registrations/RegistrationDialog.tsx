/*
 * Shows one dialog that works in four modes and sends what was typed to the matching function of
 * `gstRegistration`. The exported component only picks a key, while the inner one holds the draft,
 * the date check and the running request. On confirm the date of the mode is checked first, then
 * the draft's `run` sends the request, and `onDone` is called only if that succeeded. The error of
 * the request feeds both the single fields and the message at the foot of the dialog.
 */
import { useState } from 'react';

import { dialogMessage, fieldErrors } from '@/api/formErrors';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { DateField } from '@/components/fields/DateField';
import { AppDialog } from '@/components/overlays/AppDialog';
import type { DialogControl } from '@/components/overlays/OpenModal';
import { useOpening } from '@/components/overlays/useDialogAbout';
import { useDraft } from '@/data/useDraft';
import { isIsoDate } from '@/format/dates';
import { GSTIN_LENGTH } from '@/format/gstin';
import type { TextKey } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import {
  addGstRegistration,
  cancelRegistration,
  fieldsOf,
  restoreRegistration,
  typedGstin,
  saveRegistrationNames,
  type GstRegistration,
} from './gstRegistration';

/** The things that the dialog can do: add a registration, rename or end one, or take its end back. */
export type RegistrationTask =
  { mode: 'add' } | { mode: 'edit' | 'cancel' | 'restore'; registration: GstRegistration };

interface RegistrationDialogProps extends DialogControl {
  task: RegistrationTask;
  /** The registrations of the business as they are now. */
  registrations: readonly GstRegistration[];
  reload: () => Promise<unknown>;
  /**
   * Called after a successful request. After an add there is no registration to read the GSTIN
   * from, so the typed one is passed.
   */
  onDone: (gstin: string, mode: RegistrationTask['mode']) => void;
}

/**
 * The inputs that each mode draws, handed to `dialogMessage` together with the error. Keep the
 * lists in step with the inputs rendered below. Restoring draws none.
 */
const FIELDS = {
  add: ['gstin', 'legalName', 'tradeName', 'effectiveFrom'],
  edit: ['legalName', 'tradeName'],
  cancel: ['cancelledFrom'],
  restore: [],
};

/**
 * A mode that is missing here looks up `undefined`, so no label is passed for its way out.
 */
const WAYS_OUT: { [Mode in RegistrationTask['mode']]?: TextKey } = {
  cancel: 'common.actions.close',
  restore: 'setup.gst.keepCancelled',
};

/** Adds, renames, ends or restores a GST registration. Every opening begins anew. */
export function RegistrationDialog(dialog: RegistrationDialogProps) {
  // A changed key makes React mount a new `OneOpening`, so its state, such as the date flag, needs
  // no resetting by hand.
  return <OneOpening key={useOpening(dialog.visible)} {...dialog} />;
}

function OneOpening({ task, registrations, reload, onDone, ...dialog }: RegistrationDialogProps) {
  const t = useT();
  const { api } = useAuth();
  const { mode } = task;
  const opened = task.mode === 'add' ? null : task.registration;
  // The draft starts from the entry in the current list that has the same id, not from the copy in
  // the task. For an add, `opened?.id` is undefined, nothing matches and the draft starts from
  // null.
  const draft = useDraft(registrations.find(({ id }) => id === opened?.id) ?? null, fieldsOf, {
    reload,
    maybeSaved: t('setup.common.maybeSaved'),
  });
  const { base: registration, fields, change } = draft;
  const { run, busy, error } = draft.save;
  const [isDateWrong, setIsDateWrong] = useState(false);
  const errors = fieldErrors(error, { typed: ['legalName', 'tradeName'] });

  // Only an add passes the idempotency key on. The other three send the `version` of the
  // registration instead.
  const send = (idempotencyKey: string) => {
    if (registration && mode === 'edit') return saveRegistrationNames(api, registration, fields);
    if (registration && mode === 'cancel') return cancelRegistration(api, registration, fields);
    if (registration && mode === 'restore') return restoreRegistration(api, registration);
    return addGstRegistration(api, fields, idempotencyKey);
  };

  const confirm = async () => {
    // Null stands for a mode without a date, which skips the check. An untouched date field is not
    // null, so it is checked as well.
    const date = { add: fields.effectiveFrom, edit: null, cancel: fields.cancelledFrom, restore: null }[mode];
    const isWrong = date !== null && !isIsoDate(date);
    setIsDateWrong(isWrong);
    // A wrong date stops here, before `run`, so nothing is sent.
    const isDone = !isWrong && (await run(send));
    // `typedGstin` gives the same form that was sent: " 27ab " is reported as "27AB".
    if (isDone) onDone(registration?.gstin ?? typedGstin(fields), mode);
  };

  // Builds the properties that the inputs share. Typing "Shop" into `tradeName` calls `change({
  // tradeName: 'Shop' })` and names no other field.
  const field = (name: keyof typeof fields) => ({
    value: fields[name],
    onChangeText: (typed: string) => change({ [name]: typed }),
    error: errors[name],
  });
  // Wraps `field` for dates. The message of the local check comes before that of the server, and
  // the first edit clears the flag, so the message does not wait for the next confirm.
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
      {...dialog}
      scroll
      title={t(`setup.gst.dialog.${mode}.title`)}
      confirmLabel={t(`setup.gst.dialog.${mode}.confirm`)}
      // "Cancel" would read like what is done here, or say its opposite.
      cancelLabel={WAYS_OUT[mode] && t(WAYS_OUT[mode])}
      loading={busy}
      onConfirm={() => void confirm()}
      confirmTestID="gst-confirm"
    >
      {mode === 'add' && (
        <AppTextInput
          {...field('gstin')}
          label="GSTIN"
          helper={t('setup.gst.gstinHint')}
          autoCapitalize="characters"
          codeLength={GSTIN_LENGTH}
          testID="gst-gstin"
        />
      )}
      {(mode === 'add' || mode === 'edit') && (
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
      {mode === 'restore' && (
        <InfoNote>{t('setup.gst.restoreNote', { gstin: registration?.gstin })}</InfoNote>
      )}
      <FormError message={dialogMessage(error, FIELDS[mode])} />
    </AppDialog>
  );
}
