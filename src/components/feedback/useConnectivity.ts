import { useIsOffline } from '@/platform/useIsOffline';
import { useAuth } from '@/session/useAuth';

/** `offline`: the device has no network. `unreachable`: it has one, but the server gave no answer. */
export type Connectivity = 'online' | 'offline' | 'unreachable';

/** Whether billing and saving can work right now. */
export function useConnectivity(): Connectivity {
  const isOffline = useIsOffline();
  const { serverUnreachable } = useAuth();
  if (isOffline) return 'offline';
  return serverUnreachable ? 'unreachable' : 'online';
}
