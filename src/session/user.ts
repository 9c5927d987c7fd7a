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

/** Whoever runs the service for all pharmacies. */
export function isPlatformAdmin(user: MeRecord | null): boolean {
  return user?.orgWidePermissions?.some((permission) => permission.startsWith('platform.')) ?? false;
}
