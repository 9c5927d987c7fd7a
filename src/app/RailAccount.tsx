/*
 * Shows the signed-in user as an avatar whose dot and spoken hint tell the state of the sync. It
 * draws nothing while no name is known.
 */
import { Avatar } from '@/components/display/Avatar';
import { useSyncState } from '@/components/feedback/useSyncState';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

/** Who is signed in, and whether the device hears from the server. */
export function RailAccount() {
  const t = useT();
  const { user } = useAuth();
  const sync = useSyncState();
  // An empty display name counts as none, so the username takes its place.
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
