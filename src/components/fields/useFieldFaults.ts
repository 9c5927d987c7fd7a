import { useEffect, useEffectEvent, useRef } from 'react';
import type { TextInput } from 'react-native';

import { fieldErrors } from '@/api/formErrors';

/**
 * What the server finds wrong with a form: said under each field, and after a refused save the first text field at
 * fault is the one to type in. `names` are those of the text fields from top to bottom, as the server calls them
 * behind `prefix`.
 */
export function useFieldFaults<Name extends string>(
  error: Error | null,
  names: readonly Name[],
  prefix = '',
) {
  const inputs = useRef(new Map<string, TextInput>());
  const faults = fieldErrors(error);
  const faultOf = (name: string) => faults[prefix + name];

  const showFirst = useEffectEvent(() => {
    const first = names.find(faultOf);
    if (first) inputs.current.get(first)?.focus();
  });
  useEffect(() => {
    if (error) showFirst();
  }, [error]);

  return {
    faults,
    faultOf,
    /** For a text field; the return key goes on to `next`. */
    field: (name: Name, next?: Name) => ({
      error: faultOf(name),
      ref: (input: TextInput | null) => {
        if (input) inputs.current.set(name, input);
        else inputs.current.delete(name);
      },
      ...(next && {
        returnKeyType: 'next' as const,
        submitBehavior: 'submit' as const,
        onSubmitEditing: () => inputs.current.get(next)?.focus(),
      }),
    }),
  };
}
