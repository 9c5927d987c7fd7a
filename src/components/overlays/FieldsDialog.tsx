import { useState, type ReactNode } from 'react';

import { isOffline } from '@/api/ApiError';
import { dialogMessage, fieldErrors } from '@/api/formErrors';
import { outcomeOf } from '@/data/outcomeOf';
import { useSavedOnce } from '@/data/useSavedOnce';

import { AppDialog } from './AppDialog';
import type { DialogControl } from './OpenModal';
import { useOpening } from './useDialogAbout';
import { FormError } from '../feedback/FormError';
import { AppTextInput, type AppTextInputProps } from '../fields/AppTextInput';
import { useFormInputs } from '../fields/useFieldFaults';

/** What is typed into a dialog, by the key of the field. */
export type DialogValues = Record<string, string>;

export interface DialogField extends Pick<
  AppTextInputProps,
  'helper' | 'keyboardType' | 'autoCapitalize' | 'maxLength' | 'multiline' | 'prefix' | 'suffix' | 'testID'
> {
  /** The server names the field by it in its errors. */
  key: string;
  label: string;
  /** Nothing can be confirmed while it is blank. */
  required?: boolean;
  /** Hidden until the user asks to see it. */
  secure?: boolean;
}

interface Fields extends DialogControl {
  title: string;
  message?: string;
  fields: readonly DialogField[];
  /** What the fields hold when the dialog opens. */
  initial?: Readonly<Record<string, string | number | null | undefined>> | null;
  confirmLabel: string;
  destructive?: boolean;
  /** Loads what the dialog changes: after a refusal it is mostly out of date, and the next try must mean the newest. */
  reload?: () => Promise<unknown>;
  /** Stands above the fields. */
  children?: ReactNode;
  testID?: string;
}

/** What `onConfirm` throws is shown in the dialog, which keeps what was typed. To close it is the caller's part. */
type Confirmation =
  | { onConfirm: (values: DialogValues) => Promise<unknown>; mayBeSaved?: undefined }
  | {
      onConfirm: (values: DialogValues, idempotencyKey: string) => Promise<unknown>;
      /** Where to look when the answer was lost; for everything that creates a record. */
      mayBeSaved: string;
    };

type FieldsDialogProps = Fields & Confirmation;

/** More fields than these come as a sheet on a phone. */
const FEW = 2;

/** Asks for a few texts and sees to it that they are sent once. Every opening begins anew. */
export function FieldsDialog(dialog: FieldsDialogProps) {
  return <OneOpening key={useOpening(dialog.visible)} {...dialog} />;
}

function OneOpening({
  fields,
  initial,
  onConfirm,
  mayBeSaved = '',
  reload,
  children,
  testID,
  ...dialog
}: FieldsDialogProps) {
  const { run, busy, error } = useSavedOnce(mayBeSaved);
  const send: (values: DialogValues, idempotencyKey: string) => Promise<unknown> = onConfirm;
  const [values, setValues] = useState(() => textsOf(initial));
  const errors = fieldErrors(error);
  const isIncomplete = fields.some(({ key, required }) => required && !values[key]?.trim());
  const inputs = useFormInputs<string>();
  const confirm = () =>
    void run((idempotencyKey) =>
      send(values, idempotencyKey).catch(async (failure) => {
        if (reload && !isOffline(failure)) await outcomeOf(reload);
        throw failure;
      }),
    );

  return (
    <AppDialog
      {...dialog}
      scroll={fields.length > FEW}
      loading={busy}
      confirmDisabled={isIncomplete}
      onConfirm={confirm}
      confirmTestID={testID && `${testID}-confirm`}
      testID={testID}
    >
      {children}
      {fields.map(({ key, required, secure, ...input }, index) => (
        <AppTextInput
          key={key}
          onSubmitEditing={isIncomplete ? undefined : confirm}
          {...inputs.field(key, input.multiline ? undefined : fields[index + 1]?.key)}
          autoCapitalize="sentences"
          testID={testID && `${testID}-${key}`}
          {...input}
          revealable={secure}
          value={values[key]}
          onChangeText={(text) => setValues((current) => ({ ...current, [key]: text }))}
          error={errors[key]}
        />
      ))}
      <FormError
        message={dialogMessage(
          error,
          fields.map(({ key }) => key),
        )}
      />
    </AppDialog>
  );
}

function textsOf(initial: FieldsDialogProps['initial']): DialogValues {
  return Object.fromEntries(Object.entries(initial ?? {}).map(([key, value]) => [key, String(value ?? '')]));
}
