import type { ReactNode } from 'react';

import { useOwnedState } from '@/session/useOwnedState';
import { useWorkplace } from '@/session/useWorkplace';

import { BadgeContext, type Badges } from './useBadges';

interface BadgeProviderProps {
  children: ReactNode;
}

const NO_BADGES: Badges = {};

/** Holds the counts that screens hand over for the section tabs, for one user at one branch. */
export function BadgeProvider({ children }: BadgeProviderProps) {
  const workplace = useWorkplace();
  const [badges, changeBadges] = useOwnedState(workplace, NO_BADGES);

  const setBadge = (section: string, count: number) =>
    changeBadges((held, owner) => (owner === workplace ? withCount(held, section, wholeCount(count)) : held));

  return <BadgeContext value={{ badges, setBadge }}>{children}</BadgeContext>;
}

function wholeCount(count: number): number {
  return Number.isFinite(count) ? Math.max(0, Math.floor(count)) : 0;
}

function withCount(badges: Badges, section: string, count: number): Badges {
  if ((badges[section] ?? 0) === count) return badges;
  const { [section]: _replaced, ...others } = badges;
  return count === 0 ? others : { ...others, [section]: count };
}
