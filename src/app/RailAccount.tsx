import { Avatar } from '@/components/display/Avatar';
import { SYNC_STATES, useSyncState } from '@/components/feedback/SyncStatusIndicator';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

/** Who is signed in, and whether the device hears from the server. */
export function RailAccount() {
  const t = useT();
  const { user } = useAuth();
  const sync = SYNC_STATES[useSyncState().key];
  const name = user?.displayName || user?.username;
  if (!name) return null;
  return (
    <Avatar
      name={name}
      size={40}
      statusDot={sync.tone}
      accessibilityLabel={t('navigation.signedInAs', { name })}
      accessibilityHint={sync.spoken}
    />
  );
}
