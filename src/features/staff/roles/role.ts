import type { ApiClient } from '@/api/createApiClient';

/** What a group of staff may do. */
export interface Role {
  id: string;
  name: string;
  /** What the role is for. */
  description: string | null;
  /** Null for a role that the pharmacy made itself. */
  systemKey: string | null;
  permissions: readonly string[];
  /** The largest discount without approval. */
  maxDiscountPercent: number;
  /** It can't be given for one branch alone. */
  orgWideOnly: boolean;
  /** Goes back to the server with every change. */
  version: number;
}

export interface Permission {
  /** As "inventory.adjust.approve". */
  code: string;
  /** In English. */
  description: string;
}

export const MAX_ROLE_NAME = 100;
export const MAX_DISCOUNT_PERCENT = 100;

type RoleInput = Pick<Role, 'name' | 'description' | 'permissions'>;

/** Held by Super Admin alone; it is neither shown nor counted, and stays where it is. */
const HIDDEN_PERMISSION = 'system.admin';

export const isShownPermission = (code: string) => code !== HIDDEN_PERMISSION;

export function shownPermissionCount({ permissions }: Pick<Role, 'permissions'>): number {
  return permissions.filter(isShownPermission).length;
}

/** That role always has every permission: nobody edits it, and nobody gives it to anybody. */
export function isSuperAdmin(role: Pick<Role, 'systemKey'> | null): boolean {
  return role?.systemKey === 'super_admin';
}

const OWNER_KEEPS = ['roles.manage'];

/** What can't be taken from a role: owners could never allow it to themselves again. */
export function fixedPermissions(role: Pick<Role, 'systemKey'> | null): readonly string[] {
  return role?.systemKey === 'pharmacy_owner' ? OWNER_KEEPS : [];
}

const ROLE_ICONS: Partial<Record<string, string>> = {
  super_admin: 'shield-crown-outline',
  pharmacy_owner: 'shield-crown-outline',
  branch_manager: 'shield-star-outline',
};

export function roleIcon(role: Pick<Role, 'systemKey'> | null | undefined): string {
  if (!role?.systemKey) return 'shield-edit-outline';
  return ROLE_ICONS[role.systemKey] ?? 'shield-account-outline';
}

export function fetchRoles(api: ApiClient): Promise<Role[]> {
  return api.get('/api/v1/roles');
}

export function fetchPermissions(api: ApiClient): Promise<Permission[]> {
  return api.get('/api/v1/roles/permissions');
}

export function addRole(api: ApiClient, role: RoleInput, idempotencyKey: string): Promise<Role> {
  return api.post('/api/v1/roles', role, { idempotencyKey });
}

export function saveRole(api: ApiClient, { id, version }: Role, role: RoleInput): Promise<Role> {
  return api.put(`/api/v1/roles/${id}`, { ...role, version });
}

export function saveDiscountLimit(
  api: ApiClient,
  { id, version }: Role,
  maxDiscountPercent: number,
): Promise<Role> {
  return api.put(`/api/v1/roles/${id}/discount-limit`, { maxDiscountPercent, version });
}
