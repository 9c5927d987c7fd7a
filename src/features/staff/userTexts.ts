/*
 * Builds the one-line description of a staff account from its username, its status and its last
 * sign-in.
 */
import { formatRelative } from '@/format/dates';
import { t } from '@/i18n/translate';

import { ACCOUNT_STATUS, userStatus, type StaffUser } from './staffUser';

/** The details of a person in one line. */
export function userMeta(user: StaffUser, now?: Date): string {
  const { username, lastLoginAt } = user;
  const status = userStatus(user);
  const signedIn = lastLoginAt
    ? t('users.list.signedIn', { when: formatRelative(lastLoginAt, { now }) })
    : t('users.list.neverSignedIn');
  // A null status is filtered out, so no empty separator appears.
  return [`@${username}`, status && ACCOUNT_STATUS[status].label, signedIn].filter(Boolean).join('\u00a0· ');
}
