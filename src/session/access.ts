/** One branch that the user may work in. */
export interface BranchAccess {
  branchId: string;
  name: string;
  code: string;
  permissions: string[];
  maxDiscountPercent: number;
}

/** The signed-in user. */
export interface MeRecord {
  id: string;
  username: string;
  displayName: string;
  mustChangePassword: boolean;
  /** Permissions that hold in every branch. */
  orgWidePermissions: string[];
  branches: BranchAccess[];
}

/** The user's present branch and rights. */
export interface Access {
  branch: BranchAccess | null;
  branches: BranchAccess[];
  /** What the user may do in the selected branch. */
  permissions: ReadonlySet<string>;
  can: (permission: string) => boolean;
  /** Whether the user may do it in this branch, whichever one is selected. */
  canAt: (branchId: string, permission: string) => boolean;
  /** Whether the user may do it in every branch. */
  canOrgWide: (permission: string) => boolean;
}

interface Whereabouts {
  me: MeRecord | null;
  /** The selected branch. */
  branchId: string | null;
}

export function accessOf({ me, branchId }: Whereabouts): Access {
  const branches = me?.branches ?? [];
  const branch = branches.find((candidate) => candidate.branchId === branchId) ?? null;
  const orgWide = new Set(me?.orgWidePermissions);
  const permissions = new Set([...orgWide, ...(branch?.permissions ?? [])]);
  return {
    branch,
    branches,
    permissions,
    can: (permission) => permissions.has(permission),
    canAt: (id, permission) =>
      orgWide.has(permission) ||
      branches.some((own) => own.branchId === id && own.permissions.includes(permission)),
    canOrgWide: (permission) => orgWide.has(permission),
  };
}

/** Whether the user runs the service for all pharmacies. */
export function isPlatformAdmin(user: MeRecord | null): boolean {
  return user?.orgWidePermissions?.some((permission) => permission.startsWith('platform.')) ?? false;
}
