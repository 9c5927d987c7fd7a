import { getLanguage, t, type TextKey } from '@/i18n/translate';

import { shownPermissionCount, type Permission, type Role } from './role';

/** A discount limit in words. */
export function describeLimit(percent: number): string {
  return percent > 0 ? t('users.roles.limitUpTo', { percent }) : t('users.roles.limitNone');
}

/** A role in one line, for lists to choose from. */
export function roleSummary(role: Role): string {
  const { maxDiscountPercent: percent } = role;
  return t('users.assign.summary', {
    discount: Number(percent) > 0 ? t('users.assign.upTo', { percent }) : t('users.assign.none'),
    permissions: t('users.roles.permissions', { count: shownPermissionCount(role) }),
  });
}

/** The name of a permission. The server has English ones; other languages have texts of their own. */
export function permissionLabel({ code, description }: Permission): string {
  if (getLanguage() === 'en') return description;
  return t(`users.permissions.${code.replaceAll('.', '_')}` as TextKey, { defaultValue: description });
}
