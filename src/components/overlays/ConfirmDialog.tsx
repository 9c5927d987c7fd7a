import { useState, type ReactNode } from 'react';

import { fieldErrors, formMessage } from '@/api/formErrors';
import type { Message } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';

import { AppDialog } from './AppDialog';
import type { DialogControl } from './OpenModal';
import { useOpening } from './useDialogAbout';
import { FormError } from '../feedback/FormError';
import { AppTextInput } from '../fields/AppTextInput';

interface Reason {
  label: string;
  value: string;
  onChange: (reason: string) => void;
  /** Said when somebody confirms without a reason. Where there is no such text, the button waits for the reason. */
  missing?: Message;
  testID?: string;
}

interface ConfirmDialogProps extends DialogControl {
  title: string;
  message?: string;
  confirmLabel: string;
  cancelLabel?: string;
  /** The action takes something away for good. */
  destructive?: boolean;
  /** The request is on its way: no second press, no way out. */
  busy: boolean;
  /** Why the last try failed. */
  error: Error | null;
  /** The server would say no again: only its answer and the way out are left, unless something can be corrected. */
  isRefused?: boolean;
  /** Something in `children` can be chosen otherwise. */
  canBeCorrected?: boolean;
  /** Something in `children` has still to be filled in. */
  confirmDisabled?: boolean;
  /** For an action that has to be explained. */
  reason?: Reason;
  onConfirm: () => void;
  /** What else there is to read or to choose. */
  children?: ReactNode;
  confirmTestID?: string;
  testID?: string;
}

/** Asks before something is done to a record. It stays open until its caller knows that it is done. */
export function ConfirmDialog({
  visible,
  busy,
  error,
  isRefused = false,
  canBeCorrected = false,
  confirmDisabled = false,
  reason,
  onConfirm,
  message,
  children,
  cancelLabel,
  ...dialog
}: ConfirmDialogProps) {
  const t = useT();
  const opening = useOpening(visible);
  const [remindedIn, setRemindedIn] = useState<number>();
  const isOver = isRefused && !canBeCorrected;
  const isMissing = reason?.value.trim() === '';
  const [complaint] = Object.values(fieldErrors(error));

  return (
    <AppDialog
      {...dialog}
      visible={visible}
      message={isOver ? undefined : message}
      loading={busy}
      confirmDisabled={confirmDisabled || (isMissing && !reason?.missing)}
      onConfirm={isOver ? undefined : () => (isMissing ? setRemindedIn(opening) : onConfirm())}
      cancelLabel={isOver ? t('common.actions.close') : cancelLabel}
    >
      {!isOver && children}
      {reason && !isOver && (
        <AppTextInput
          multiline
          label={reason.label}
          value={reason.value}
          onChangeText={reason.onChange}
          error={isMissing && remindedIn === opening ? reason.missing : complaint}
          testID={reason.testID}
        />
      )}
      <FormError message={reason && complaint ? null : (complaint ?? formMessage(error))} />
    </AppDialog>
  );
}
