import { optional, parseDecimal } from '@/format/typed';

import { MAX_DISCOUNT_PERCENT, type Role } from './role';

/** A role as it is typed and switched. */
export interface RoleFormValues {
  name: string;
  description: string;
  /** By their codes, those that are on: each switch is a field of its own when a colleague changes others. */
  permissions: Readonly<Record<string, true>>;
  discount: string;
}

/** What is mostly given, to tap instead of typing it. */
export const USUAL_DISCOUNTS = ['0', '2', '5', '10', '15'];

/** The largest discount in per cent; null when it is none. */
export function discountOf({ discount }: Pick<RoleFormValues, 'discount'>): number | null {
  const percent = parseDecimal(discount);
  return percent !== null && percent <= MAX_DISCOUNT_PERCENT ? percent : null;
}

/** Without a role it is a new one. */
export function roleToForm(role: Role | null): RoleFormValues {
  return {
    name: role?.name ?? '',
    description: role?.description ?? '',
    permissions: switchedOn(role?.permissions ?? []),
    discount: String(role?.maxDiscountPercent ?? 0),
  };
}

export function formToRole({ name, description, permissions }: RoleFormValues) {
  return { name: name.trim(), description: optional(description), permissions: Object.keys(permissions) };
}

/** Switches permissions on or off. */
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

/** What a role still needs before it can be saved. */
export function blockerOf({ name, permissions }: RoleFormValues) {
  if (!name.trim()) return 'users.roleForm.needName';
  return Object.keys(permissions).length === 0 ? 'users.roleForm.needPermission' : null;
}

/** How many things about the role are different now. */
export function changeCount(form: RoleFormValues, role: Role | null): number {
  const saved = roleToForm(role);
  const codes = Object.keys({ ...saved.permissions, ...form.permissions });
  const switched = codes.filter((code) => form.permissions[code] !== saved.permissions[code]);
  const typed = (['name', 'description', 'discount'] as const).filter(
    (field) => form[field].trim() !== saved[field],
  );
  return switched.length + typed.length;
}
