import { useRef, useState } from 'react';

import { outcomeOf } from './outcomeOf';

export interface Action {
  /** Runs the action and gives its result; undefined when it failed or another one was still running. */
  run: <T>(action: () => Promise<T>) => Promise<T | undefined>;
  busy: boolean;
  error: Error | null;
  setError: (error: Error | null) => void;
}

/** Runs one save at a time, however fast the button is pressed. */
export function useAction(): Action {
  const isRunning = useRef(false);
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState<Error | null>(null);

  const run: Action['run'] = async (action) => {
    if (isRunning.current) return undefined;
    isRunning.current = true;
    setBusy(true);
    setError(null);
    const { result, failure } = await outcomeOf(action);
    isRunning.current = false;
    setBusy(false);
    if (failure) setError(failure);
    return result;
  };

  return { run, busy, error, setError };
}
