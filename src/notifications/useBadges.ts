import { createContext, use, useEffect } from 'react';

interface SectionBadge {
  /** 0 when there is nothing that the user can act on. */
  count: number;
  /** What the count means, for a screen reader. */
  hint?: string;
}

export interface Badges {
  /** What a section's tab shows. */
  badgeOf: (section: string) => SectionBadge;
  /** Shows a count on a section's tab until it is set again; 0 takes it away. */
  setBadge: (section: string, count: number) => void;
}

export const BadgeContext = createContext<Badges>({ badgeOf: () => ({ count: 0 }), setBadge: () => {} });

export function useBadges(): Badges {
  return use(BadgeContext);
}

/** The count on a section's tab. */
export function useSectionBadge(section: string): SectionBadge {
  return useBadges().badgeOf(section);
}

/** Hands over the count that a screen knows for a section's tab, after each of its loads. */
export function useLoadedBadge(section: string, count: number | undefined, loadedAt: Date | null): void {
  const { setBadge } = useBadges();
  useEffect(() => {
    if (count !== undefined) setBadge(section, count);
    // Also when the count is the same: another screen may have handed over its own meanwhile.
  }, [section, count, loadedAt, setBadge]);
}
