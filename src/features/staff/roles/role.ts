import type { ApiClient } from '@/api/createApiClient';
import { optional, parseDecimal } from '@/format/typed';
import { message, type Message } from '@/i18n/message';

/** A set of permissions that people can be given. */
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
  /** Whether the role can't be given for one branch alone. */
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

const isShownPermission = (code: string) => code !== HIDDEN_PERMISSION;

export function shownPermissionCount({ permissions }: Pick<Role, 'permissions'>): number {
  return permissions.filter(isShownPermission).length;
}

/** Whether a role is the Super Admin's, which has every permission: nobody can edit or give it. */
export function isSuperAdmin(role: Pick<Role, 'systemKey'> | null): boolean {
  return role?.systemKey === 'super_admin';
}

const OWNER_KEEPS = ['users.view', 'roles.manage'] as const;

/** The permissions that can't be taken from a role, since owners could never give them back to themselves. */
export function fixedPermissions(
  role: Pick<Role, 'systemKey'> | null,
): readonly (typeof OWNER_KEEPS)[number][] {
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

/** The area of a permission, by the first word of its code; in the order in which the areas are shown. */
const AREA_OF = {
  sales: 'sales',
  returns: 'sales',
  customers: 'customers',
  inventory: 'stock',
  purchases: 'purchasing',
  suppliers: 'purchasing',
  catalog: 'catalog',
  reports: 'reports',
  gst: 'reports',
  ai: 'reports',
  users: 'people',
  roles: 'people',
  branches: 'people',
  settings: 'people',
  audit: 'people',
} as const;

export const AREA_ICONS = {
  sales: 'receipt-text-outline',
  customers: 'account-group-outline',
  stock: 'package-variant-closed',
  purchasing: 'truck-delivery-outline',
  catalog: 'pill',
  reports: 'chart-box-outline',
  people: 'account-cog-outline',
  other: 'dots-horizontal-circle-outline',
};

type AreaName = keyof typeof AREA_ICONS;

export interface PermissionArea {
  name: AreaName;
  permissions: Permission[];
}

/** The permissions by subject; those that this app doesn't know yet come last. */
export function groupPermissions(catalogue: readonly Permission[]): PermissionArea[] {
  const shown = catalogue.filter(({ code }) => isShownPermission(code));
  const names = Object.keys(AREA_ICONS) as AreaName[];
  return names
    .map((name) => ({ name, permissions: shown.filter(({ code }) => areaOf(code) === name) }))
    .filter(({ permissions }) => permissions.length > 0);
}

function areaOf(code: string): AreaName {
  const [prefix = ''] = code.split('.');
  return Object.hasOwn(AREA_OF, prefix) ? AREA_OF[prefix as keyof typeof AREA_OF] : 'other';
}

/** A role as it is typed and switched. */
export interface RoleFormValues {
  name: string;
  description: string;
  /**
   * The permissions that are on, by their codes: each switch is a field of its own when a colleague changes others.
   */
  permissions: Readonly<Record<string, true>>;
  /** Per cent. */
  maxDiscountPercent: string;
}

/** The usual discount limits in percent, to tap instead of typing. */
export const USUAL_DISCOUNTS = ['0', '2', '5', '10', '15'];

/** The typed discount limit in percent; null when it is none. */
export function discountOf({
  maxDiscountPercent,
}: Pick<RoleFormValues, 'maxDiscountPercent'>): number | null {
  const percent = parseDecimal(maxDiscountPercent);
  return percent !== null && percent <= MAX_DISCOUNT_PERCENT ? percent : null;
}

/** The first values of the role form; `null` gives those of a new role. */
export function roleToForm(role: Role | null): RoleFormValues {
  return {
    name: role?.name ?? '',
    description: role?.description ?? '',
    permissions: switchedOn(role?.permissions ?? []),
    maxDiscountPercent: String(role?.maxDiscountPercent ?? 0),
  };
}

export function formToRole({ name, description, permissions }: RoleFormValues) {
  return { name: name.trim(), description: optional(description), permissions: Object.keys(permissions) };
}

/** A role's permissions after some of them were switched on or off. */
export function withPermissions(
  { permissions }: RoleFormValues,
  codes: readonly string[],
  isOn: boolean,
): RoleFormValues['permissions'] {
  const others = Object.keys(permissions).filter((code) => !codes.includes(code));
  return switchedOn(isOn ? [...others, ...codes] : others);
}

function switchedOn(codes: readonly string[]): RoleFormValues['permissions'] {
  return Object.fromEntries(codes.map((code) => [code, true]));
}

/** The first thing that is missing before a role can be saved. */
export function missingIn({ name, permissions }: RoleFormValues): Message {
  if (!name.trim()) return message('users.roleForm.needName');
  return Object.keys(permissions).length === 0 ? message('users.roleForm.needPermission') : null;
}

/** How many things of a role the form has changed. */
export function changeCount(form: RoleFormValues, role: Role | null): number {
  const saved = roleToForm(role);
  const codes = Object.keys({ ...saved.permissions, ...form.permissions });
  const switched = codes.filter((code) => form.permissions[code] !== saved.permissions[code]);
  const typed = (['name', 'description', 'maxDiscountPercent'] as const).filter(
    (field) => form[field].trim() !== saved[field],
  );
  return switched.length + typed.length;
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
