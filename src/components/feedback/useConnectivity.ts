import type { TextKey } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { useNotifications } from '@/live/useNotifications';
import { useIsOffline } from '@/platform/useIsOffline';
import { useAuth } from '@/session/useAuth';

import { STATUS_ICONS } from '../display/icons';

/** `offline`: the device has no network. `unreachable`: it has one, but the server gave no answer. */
type Connectivity = 'online' | 'offline' | 'unreachable';

/** Whether the device has a network and the server answers. Only "online" lets the user bill and save. */
export function useConnectivity(): Connectivity {
  const isOffline = useIsOffline();
  const { serverUnreachable } = useAuth();
  if (isOffline) return 'offline';
  return serverUnreachable ? 'unreachable' : 'online';
}

type SyncKey = 'offline' | 'unreachable' | 'live' | 'reconnecting';

interface SyncLook {
  short: TextKey;
  spoken: TextKey;
  /** Missing where a dot says enough. */
  icon?: string;
  tone: 'success' | 'warning' | 'neutral';
}

/** How the device stands with the server, in words and colour. */
const SYNC_STATES: Record<SyncKey, SyncLook> = {
  offline: {
    short: 'common.sync.offline',
    spoken: 'common.sync.offline',
    icon: STATUS_ICONS.offline,
    tone: 'warning',
  },
  unreachable: {
    short: 'common.sync.unreachableShort',
    spoken: 'common.sync.unreachableSpoken',
    icon: STATUS_ICONS.offline,
    tone: 'warning',
  },
  live: { short: 'common.sync.live', spoken: 'common.sync.liveSpoken', tone: 'success' },
  reconnecting: {
    short: 'common.sync.reconnecting',
    spoken: 'common.sync.reconnectingSpoken',
    tone: 'neutral',
  },
};

/** Whether live updates arrive, and what keeps them away, in the interface language. */
export function useSyncState() {
  const t = useT();
  const connectivity = useConnectivity();
  const { connected } = useNotifications();
  const key: SyncKey = connectivity === 'online' ? (connected ? 'live' : 'reconnecting') : connectivity;
  const { short, spoken, icon, tone } = SYNC_STATES[key];
  return { key, short: t(short), spoken: t(spoken), icon, tone };
}

export type SyncState = ReturnType<typeof useSyncState>;
