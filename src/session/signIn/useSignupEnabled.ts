/*
 * Asks the server once per api and serverUrl whether sign-up is open, and answers false until a
 * reply says true.
 */
import { useEffect, useState } from 'react';

import { useAuth } from '../useAuth';

/** Whether the server lets a new pharmacy create its own account. */
export function useSignupEnabled(): boolean {
  const { api, serverUrl } = useAuth();
  const [isEnabled, setIsEnabled] = useState(false);

  useEffect(() => {
    let isWanted = true;
    api
      .get<{ signupEnabled?: unknown } | null>('/api/v1/meta', { auth: false })
      .then((meta) => {
        if (isWanted) setIsEnabled(meta?.signupEnabled === true);
      })
      .catch(() => undefined);
    // Makes a reply that arrives after unmount or a change of server go unused.
    return () => {
      isWanted = false;
    };
  }, [api, serverUrl]);

  return isEnabled;
}
