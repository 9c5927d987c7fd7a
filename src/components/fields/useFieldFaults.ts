import { useEffect, useEffectEvent, useState } from 'react';
import type { TextInput } from 'react-native';

import { fieldErrors } from '@/api/formErrors';

import type { AppTextInputProps } from './AppTextInput';

export interface FormInputs<Name extends string> {
  /** For the text field of that name; with `next`, the keyboard's own key leads on to that field. */
  field: (
    name: Name,
    next?: Name,
  ) => Pick<AppTextInputProps, 'ref' | 'returnKeyType' | 'submitBehavior' | 'onSubmitEditing'>;
  focus: (name: Name | undefined) => void;
}

/** Leads the keyboard from one text field of a form to another. */
export function useFormInputs<Name extends string>(): FormInputs<Name> {
  const [inputs] = useState(createFormInputs<Name>);
  return inputs;
}

function createFormInputs<Name extends string>(): FormInputs<Name> {
  const shown = new Map<Name, TextInput | null>();
  const focus = (name: Name | undefined) => {
    if (name) shown.get(name)?.focus();
  };
  return {
    focus,
    field: (name, next) => ({
      ref: (input: TextInput | null) => void shown.set(name, input),
      ...(next && {
        returnKeyType: 'next',
        submitBehavior: 'submit',
        onSubmitEditing: () => focus(next),
      }),
    }),
  };
}

/**
 * The message under each text field of a form, and the focus on the first field at fault after a refused
 * save. `names` are the server's names of the fields from top to bottom, without `prefix`. Faults that the
 * form itself has found, under the same names, come before the server's.
 */
export function useFieldFaults<Name extends string>(
  error: Error | null,
  names: readonly Name[],
  prefix = '',
  own: Readonly<Record<string, string>> = {},
) {
  const { field, focus } = useFormInputs<Name>();
  const ownFaults = Object.entries(own).map(([name, said]) => [prefix + name, said]);
  const faults: Record<string, string | undefined> = {
    ...fieldErrors(error, { prefix, typed: names }),
    ...Object.fromEntries(ownFaults),
  };
  const faultOf = (name: string) => faults[prefix + name];

  const showFirst = useEffectEvent(() => focus(names.find(faultOf)));
  useEffect(() => {
    if (error) showFirst();
  }, [error]);

  return {
    faults,
    faultOf,
    /** For what the form finds wrong itself. */
    focus,
    /** For a text field; the return key goes on to `next`. */
    field: (name: Name, next?: Name) => ({ ...field(name, next), error: faultOf(name) }),
  };
}
