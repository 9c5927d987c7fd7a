/*
 * Turns the state of a staff account into what the interface shows: a status with its label, tone
 * and icon, a ring colour for the avatar and a one-line description. At most one status is picked
 * from the account's flags, and the ring and the line both build on that answer.
 */
import { statusTable } from '@/components/display/statusTexts';
import { formatRelative } from '@/format/dates';
import { t } from '@/i18n/translate';

import type { StaffUser } from './staffUser';

type AccountStatus = 'deactivated' | 'lockedOut' | 'mustSetPassword';

export const ACCOUNT_STATUS = statusTable<AccountStatus>({
  deactivated: {
    label: 'users.list.status.deactivated',
    tone: 'neutral',
    icon: 'account-off-outline',
    variant: 'outline',
  },
  lockedOut: {
    label: 'users.list.status.lockedOut',
    tone: 'error',
    icon: 'account-lock-outline',
    variant: 'solid',
  },
  mustSetPassword: { label: 'users.list.status.mustSetPassword', tone: 'warning', icon: 'lock-reset' },
});

/** What is to be said about an account; nothing when its owner can simply sign in. */
export function userStatus(user: StaffUser): AccountStatus | null {
  // The order ranks the flags: an account that is both inactive and locked out counts as
  // deactivated.
  if (!user.isActive) return 'deactivated';
  if (user.isLockedOut) return 'lockedOut';
  return user.mustChangePassword ? 'mustSetPassword' : null;
}

/** The ring around the person's avatar. */
export function statusRing(user: StaffUser): string | undefined {
  const status = userStatus(user);
  if (!status) return undefined;
  return status === 'deactivated' ? 'neutral' : 'warning';
}

/** Somebody in one line. */
export function userMeta(user: StaffUser, now?: Date): string {
  const { username, lastLoginAt } = user;
  const status = userStatus(user);
  const signedIn = lastLoginAt
    ? t('users.list.signedIn', { when: formatRelative(lastLoginAt, { now }) })
    : t('users.list.neverSignedIn');
  // A null status is filtered out, and the no-break space keeps the dot from starting a wrapped
  // line.
  return [`@${username}`, status && ACCOUNT_STATUS[status].label, signedIn].filter(Boolean).join('\u00a0· ');
}
