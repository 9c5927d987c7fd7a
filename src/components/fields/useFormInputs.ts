import { useState } from 'react';
import type { TextInput } from 'react-native';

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
