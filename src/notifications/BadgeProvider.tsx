import type { ReactNode } from 'react';

import type { TextKey } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { useAuth, useWorkplace } from '@/session/useAuth';
import { useOwnedState } from '@/session/useOwnedState';

import { BadgeContext, type Badges } from './useBadges';

/** Counts by section; a section without one has nothing to tell. */
type Counts = Partial<Record<string, number>>;

/** The sections that show a count, to whom, and what it counts. */
const BADGED_SECTIONS: Partial<Record<string, { permission: string; hint: TextKey }>> = {
  Stock: { permission: 'inventory.adjust.approve', hint: 'navigation.badges.adjustmentsWaiting' },
};

const NO_COUNTS: Counts = {};

/** Holds the counts that screens hand over for the section tabs, for one user at one branch. */
export function BadgeProvider({ children }: { children: ReactNode }) {
  const t = useT();
  const { can } = useAuth();
  const workplace = useWorkplace();
  const [counts, changeCounts] = useOwnedState(workplace, NO_COUNTS);

  const badgeOf: Badges['badgeOf'] = (section) => {
    const badge = BADGED_SECTIONS[section];
    const count = counts[section];
    if (!badge || !count || !can(badge.permission)) return { count: 0 };
    return { count, hint: t(badge.hint, { count }) };
  };
  const setBadge: Badges['setBadge'] = (section, count) =>
    changeCounts((held, owner) => (owner === workplace ? withCount(held, section, wholeCount(count)) : held));

  return <BadgeContext value={{ badgeOf, setBadge }}>{children}</BadgeContext>;
}

function wholeCount(count: number): number {
  return Number.isFinite(count) ? Math.max(0, Math.floor(count)) : 0;
}

function withCount(counts: Counts, section: string, count: number): Counts {
  if ((counts[section] ?? 0) === count) return counts;
  const { [section]: _replaced, ...others } = counts;
  return count === 0 ? others : { ...others, [section]: count };
}
