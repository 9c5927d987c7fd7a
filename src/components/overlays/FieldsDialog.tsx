import type { ReactNode } from 'react';

import { dialogMessage, fieldErrors } from '@/api/formErrors';
import { useDraft } from '@/data/useDraft';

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
  'helper' | 'keyboardType' | 'autoCapitalize' | 'codeLength' | 'multiline' | 'prefix' | 'suffix' | 'testID'
> {
  /** The server names the field by it in its errors. */
  key: string;
  label: string;
  /** Nothing can be confirmed while it is blank. */
  required?: boolean;
  /** Hidden until the user asks to see it. */
  secure?: boolean;
}

type Initial = Readonly<Record<string, string | number | null | undefined>>;

const BLANK: Initial = {};

interface Fields extends DialogControl {
  title: string;
  message?: string;
  fields: readonly DialogField[];
  /** What the record says now. Where a colleague has changed it since the dialog opened, the save is refused once. */
  initial?: Initial | null;
  confirmLabel: string;
  destructive?: boolean;
  /** Loads what the dialog changes, after the server had a newer one. */
  reload?: () => Promise<unknown>;
  /** Gives `initial` as it is by now, for requests that name no version. */
  latest?: () => Promise<Initial | undefined>;
  /** Stands above the fields. */
  children?: ReactNode;
  testID?: string;
}

/** What `onConfirm` throws is shown in the dialog, which keeps what was typed. To close it is the caller's part. */
type Confirmation =
  | { onConfirm: (values: DialogValues) => Promise<unknown>; maybeSaved?: undefined }
  | {
      onConfirm: (values: DialogValues, idempotencyKey: string) => Promise<unknown>;
      /** Where to look when the answer was lost; for everything that creates a record. */
      maybeSaved: string;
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
  maybeSaved,
  reload,
  latest,
  children,
  testID,
  ...dialog
}: FieldsDialogProps) {
  const send: (values: DialogValues, idempotencyKey: string) => Promise<unknown> = onConfirm;
  const keys = fields.map(({ key }) => key);
  const record = initial ?? BLANK;
  const {
    fields: values,
    change,
    save,
  } = useDraft(record, textsOf, {
    reload: async () => reload?.(),
    latest: async () => (latest ? latest() : record),
    maybeSaved,
    about: (typed) => (maybeSaved ? `${dialog.title} ${typed[keys[0] ?? '']}` : ''),
    secondOne: 'refused',
  });
  const errors = fieldErrors(save.error, { typed: keys });
  const isIncomplete = fields.some(({ key, required }) => required && !values[key]?.trim());
  const inputs = useFormInputs<string>();
  const confirm = () => void save.run((idempotencyKey, typed) => send(typed, idempotencyKey));

  return (
    <AppDialog
      {...dialog}
      scroll={fields.length > FEW}
      loading={save.busy}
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
          onChangeText={(text) => change({ [key]: text })}
          error={errors[key]}
        />
      ))}
      <FormError message={dialogMessage(save.error, keys)} />
    </AppDialog>
  );
}

function textsOf(initial: Initial): DialogValues {
  return Object.fromEntries(Object.entries(initial).map(([key, value]) => [key, String(value ?? '')]));
}
