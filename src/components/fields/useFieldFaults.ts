import { useEffect, useEffectEvent } from 'react';

import { fieldErrors } from '@/api/formErrors';

import { useFormInputs } from './useFormInputs';

/**
 * What the server finds wrong with a form: said under each field, and after a refused save the first text field at
 * fault is the one to type in. `names` are those of the text fields from top to bottom, as the server calls them
 * behind `prefix`. What the form finds wrong itself, by the same names, comes first.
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
