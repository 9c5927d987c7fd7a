import { optional } from '@/format/typed';

import type { Role } from '../role';

/** A role as it is typed and switched. */
export interface RoleFormValues {
  name: string;
  description: string;
  permissions: readonly string[];
  discount: string;
}

/** Without a role it is a new one. */
export function roleToForm(role: Role | null): RoleFormValues {
  return {
    name: role?.name ?? '',
    description: role?.description ?? '',
    permissions: role?.permissions ?? [],
    discount: String(role?.maxDiscountPercent ?? 0),
  };
}

export function formToRole({ name, description, permissions }: RoleFormValues) {
  return { name: name.trim(), description: optional(description), permissions };
}

/** Switches permissions on or off. Those that the role had keep their places, so that back and forth is no change. */
export function withPermissions(
  form: RoleFormValues,
  role: Role | null,
  codes: readonly string[],
  isOn: boolean,
): readonly string[] {
  const others = form.permissions.filter((code) => !codes.includes(code));
  const next = isOn ? [...others, ...codes] : others;
  const earlier = role?.permissions ?? [];
  return [
    ...earlier.filter((code) => next.includes(code)),
    ...next.filter((code) => !earlier.includes(code)),
  ];
}

/** How many things about the role are different now. */
export function changeCount(form: RoleFormValues, role: Role | null): number {
  const saved = roleToForm(role);
  const switched = [
    ...form.permissions.filter((code) => !saved.permissions.includes(code)),
    ...saved.permissions.filter((code) => !form.permissions.includes(code)),
  ];
  const typed = (['name', 'description', 'discount'] as const).filter(
    (field) => form[field].trim() !== saved[field],
  );
  return switched.length + typed.length;
}
