import { useEffect, useEffectEvent } from 'react';

import { useAuth } from '@/session/useAuth';

import { useNotifications, type HubEventHandler } from './useNotifications';

interface EffectOptions {
  /** Hear events of every branch, not only of the selected one. */
  anyBranch?: boolean;
}

/** Calls back for live events of the given types, for as long as the caller is shown. */
export function useNotificationEffect(
  types: readonly string[],
  onEvent: HubEventHandler,
  { anyBranch = false }: EffectOptions = {},
): void {
  const { subscribe } = useNotifications();
  const branchId = useAuth().branch?.branchId;
  const handle = useEffectEvent(onEvent);
  const wanted = types.join();

  useEffect(() => {
    const wantedTypes = wanted.split(',');
    return subscribe((event) => {
      if (wantedTypes.includes(event.type) && (anyBranch || event.branchId === branchId)) handle(event);
    });
  }, [subscribe, wanted, anyBranch, branchId]);
}
