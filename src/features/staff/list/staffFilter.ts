import { byName, needsAttention, teamCounts, type StaffUser } from '../staffUser';

export const USER_FILTERS = ['all', 'active', 'attention', 'deactivated'] as const;

export type UserFilter = (typeof USER_FILTERS)[number];

/** The accounts that match what was typed, by how they stand. */
export function findStaff(users: readonly StaffUser[], typed: string) {
  const query = typed.trim().toLowerCase();
  const matches = users
    .filter(({ displayName, username }) =>
      [displayName, username].some((text) => text.toLowerCase().includes(query)),
    )
    .sort(byName);
  const attention = matches.filter(needsAttention);
  const active = matches.filter((user) => user.isActive && !needsAttention(user));
  const deactivated = matches.filter(({ isActive }) => !isActive);
  return {
    isSearch: query !== '',
    counts: teamCounts(matches),
    /** What the list shows; those who left have a place of their own under "all". */
    all: [...attention, ...active],
    attention,
    active,
    deactivated,
  };
}

export type FoundStaff = ReturnType<typeof findStaff>;
