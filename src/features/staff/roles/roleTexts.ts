import { getLanguage, t, type TextKey } from '@/i18n/translate';

import { shownPermissionCount, type Permission, type Role } from './role';

/** How much discount a role may give. */
export function describeLimit(percent: number): string {
  return percent > 0 ? t('users.roles.limitUpTo', { percent }) : t('users.roles.limitNone');
}

/** A role in one line, for who chooses it. */
export function roleSummary(role: Role): string {
  const { maxDiscountPercent: percent } = role;
  return t('users.assign.summary', {
    discount: Number(percent) > 0 ? t('users.assign.upTo', { percent }) : t('users.assign.none'),
    permissions: t('users.roles.permissions', { count: shownPermissionCount(role) }),
  });
}

/** The server words its permissions in English; the other languages have texts of their own. */
export function permissionLabel({ code, description }: Permission): string {
  if (getLanguage() === 'en') return description;
  return t(`users.permissions.${code.replaceAll('.', '_')}` as TextKey, { defaultValue: description });
}
