import type { IconName } from '@/components/display/icons';
import type { AuthValue } from '@/session/useAuth';

type Rule = (auth: AuthValue) => boolean;

/** Leads to a screen of the setup, or to one of another feature that belongs to it. */
interface SetupTile {
  route: SetupRoute;
  icon: IconName;
  /** Who may look; without a rule everybody may. */
  allowed?: Rule;
  /** Who may change something there. Whoever may only look sees a lock. */
  manages: Rule;
}

interface SetupSection {
  key: 'gettingReady' | 'people' | 'business' | 'billing' | 'tax' | 'ai';
  tiles: readonly SetupTile[];
}

type SetupRoute =
  | 'Readiness'
  | 'CatalogImport'
  | 'CustomerImport'
  | 'SupplierImport'
  | 'Users'
  | 'Roles'
  | 'Organization'
  | 'BusinessSettings'
  | 'Branches'
  | 'GstRegistrations'
  | 'FinancialYears'
  | 'DocumentNumbering'
  | 'PaymentMethods'
  | 'PrinterProfiles'
  | 'TaxMaster'
  | 'AiSettings';

const holds =
  (permission: string): Rule =>
  ({ can }) =>
    can(permission);

const holdsEverywhere =
  (permission: string): Rule =>
  ({ canOrgWide }) =>
    canOrgWide(permission);

/** A task that nobody sees who can't do it. */
const task = (route: SetupRoute, icon: IconName, permission: string): SetupTile => ({
  route,
  icon,
  allowed: holds(permission),
  manages: holds(permission),
});

/** Something that concerns the whole business. */
const shared = (route: SetupRoute, icon: IconName): SetupTile => ({
  route,
  icon,
  manages: holdsEverywhere('settings.manage'),
});

export const SETUP_SECTIONS: readonly SetupSection[] = [
  {
    key: 'gettingReady',
    tiles: [
      task('Readiness', 'clipboard-check-outline', 'settings.manage'),
      task('CatalogImport', 'file-upload-outline', 'catalog.manage'),
      task('CustomerImport', 'account-multiple-plus-outline', 'customers.manage'),
      task('SupplierImport', 'truck-plus-outline', 'suppliers.manage'),
    ],
  },
  {
    key: 'people',
    tiles: [
      {
        route: 'Users',
        icon: 'account-key-outline',
        allowed: holds('users.view'),
        manages: holds('users.manage'),
      },
      {
        route: 'Roles',
        icon: 'shield-key-outline',
        allowed: holds('users.view'),
        manages: holdsEverywhere('roles.manage'),
      },
    ],
  },
  {
    key: 'business',
    tiles: [
      shared('Organization', 'domain'),
      shared('BusinessSettings', 'tune-variant'),
      { route: 'Branches', icon: 'storefront-outline', manages: holds('branches.manage') },
      shared('GstRegistrations', 'card-account-details-outline'),
    ],
  },
  {
    key: 'billing',
    tiles: [
      shared('FinancialYears', 'calendar-lock-outline'),
      shared('DocumentNumbering', 'numeric'),
      shared('PaymentMethods', 'cash-multiple'),
      { route: 'PrinterProfiles', icon: 'printer-outline', manages: holds('settings.manage') },
    ],
  },
  { key: 'tax', tiles: [shared('TaxMaster', 'percent-outline')] },
  {
    key: 'ai',
    tiles: [{ route: 'AiSettings', icon: 'robot-outline', manages: holds('settings.manage') }],
  },
];

/** Whether the user finds anything in the setup. */
export function canOpenSetup({ can }: Pick<AuthValue, 'can'>): boolean {
  return can('settings.manage') || can('branches.manage') || can('users.view');
}
