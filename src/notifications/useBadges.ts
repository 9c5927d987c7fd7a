import { createContext, use } from 'react';

/** Counts by section; a section without one has nothing to tell. */
export type Badges = Partial<Record<string, number>>;

export interface BadgeValue {
  badges: Badges;
  /** Shows a count on a section's tab until it is set again; 0 takes it away. */
  setBadge: (section: string, count: number) => void;
}

export const BadgeContext = createContext<BadgeValue>({ badges: {}, setBadge: () => {} });

export function useBadges(): BadgeValue {
  return use(BadgeContext);
}
