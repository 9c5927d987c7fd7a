import { isShownPermission, type Permission } from './role';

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

/** The permissions by what they are about; what this app doesn't know yet comes last. */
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
