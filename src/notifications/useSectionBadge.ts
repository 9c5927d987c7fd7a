import type { TextKey } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { useBadges } from './useBadges';

interface SectionBadge {
  count: number;
  /** What the count means, for a screen reader. */
  hint?: string;
}

/** The sections that show a count, to whom, and what it counts. */
const BADGED_SECTIONS: Partial<Record<string, { permission: string; hint: TextKey }>> = {
  Stock: { permission: 'inventory.adjust.approve', hint: 'navigation.badges.adjustmentsWaiting' },
};

/** The count on a section's tab, 0 for users who can't act on it. */
export function useSectionBadge(section: string): SectionBadge {
  const t = useT();
  const { can } = useAuth();
  const { badges } = useBadges();
  const badge = BADGED_SECTIONS[section];
  const count = badges[section];
  if (!badge || !count || !can(badge.permission)) return { count: 0 };
  return { count, hint: t(badge.hint, { count }) };
}
