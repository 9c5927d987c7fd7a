/*
 * Constant tables that give icon names to tabs, areas, statuses, payment kinds and actions, so
 * that a component looks a picture up by its meaning. Nothing runs here beyond building the
 * objects. Most of the tables end in `as const satisfies`, which checks their icon names against
 * the icon set and still keeps the literal keys, so a lookup with a wrong key fails to compile as
 * well. The payment table has an index signature instead, because its keys come from the server: a
 * lookup there may give undefined, and the caller has to fall back to `Other`.
 */
import type { MaterialDesignIconsIconName } from '@react-native-vector-icons/material-design-icons';

import type { ToneName } from '@/theme/tones';

/**
 * The names of all icons. A misspelt one would be drawn as a question mark; with this type the compiler finds
 * it.
 */
export type IconName = MaterialDesignIconsIconName;

/** The icons of the section tabs, at rest and selected. */
export const NAV_ICONS = {
  Home: { inactive: 'view-dashboard-outline', active: 'view-dashboard' },
  Billing: { inactive: 'receipt-text-outline', active: 'receipt-text' },
  Products: { inactive: 'pill', active: 'pill' },
  Stock: { inactive: 'package-variant-closed', active: 'package-variant-closed' },
  More: { inactive: 'dots-horizontal-circle-outline', active: 'dots-horizontal-circle' },
} as const satisfies Record<string, Record<'inactive' | 'active', IconName>>;

/** The icon and colour of each area of the app. */
export const MODULE_META = {
  billing: { icon: 'receipt-text-outline', tone: 'green' },
  products: { icon: 'pill', tone: 'teal' },
  stock: { icon: 'package-variant-closed', tone: 'blue' },
  purchasing: { icon: 'truck-delivery-outline', tone: 'indigo' },
  suppliers: { icon: 'truck-outline', tone: 'indigo' },
  customers: { icon: 'account-group-outline', tone: 'rose' },
  deliveries: { icon: 'moped-outline', tone: 'teal' },
  reports: { icon: 'chart-box-outline', tone: 'plum' },
  assistant: { icon: 'robot-outline', tone: 'green' },
  forecasts: { icon: 'chart-timeline-variant', tone: 'plum' },
  substitutes: { icon: 'swap-horizontal-circle-outline', tone: 'teal' },
  documents: { icon: 'file-document-multiple-outline', tone: 'green' },
  setup: { icon: 'store-cog-outline', tone: 'slate' },
  users: { icon: 'account-key-outline', tone: 'slate' },
  roles: { icon: 'shield-key-outline', tone: 'slate' },
  platform: { icon: 'shield-crown-outline', tone: 'indigo' },
  retention: { icon: 'archive-lock-outline', tone: 'slate' },
} as const satisfies Record<string, { icon: IconName; tone: ToneName }>;

/**
 * `noteLook` looks this table up by tone, so the keys success, warning, error and info must stay
 * equal to the names of the tones. It reads the table as a partial one: without `warning` the code
 * would still compile, and warnings would get the icon of `info`, as the tone `neutral` does now.
 */
export const STATUS_ICONS = {
  success: 'check-circle-outline',
  warning: 'alert-outline',
  error: 'alert-circle-outline',
  info: 'information-outline',
  expired: 'clock-alert-outline',
  expiring: 'calendar-alert',
  lowStock: 'arrow-down-bold-box-outline',
  approvals: 'scale-balance',
  rx: 'prescription',
  offline: 'cloud-off-outline',
  noNetwork: 'wifi-off',
  syncing: 'cloud-sync-outline',
  syncFailed: 'cloud-alert',
  locked: 'lock-outline',
  matches: 'check-decagram-outline',
} as const satisfies Record<string, IconName>;

/**
 * The icon of each kind of payment method. The server may send kinds that have no entry: show them as
 * `Other`.
 */
export const PAYMENT_KIND_META: { Other: IconName; [kind: string]: IconName | undefined } = {
  Cash: 'cash',
  Upi: 'qrcode',
  Credit: 'notebook-outline',
  Card: 'credit-card-outline',
  BankTransfer: 'bank-transfer',
  Cheque: 'checkbook',
  Wallet: 'wallet-outline',
  Other: 'cash-multiple',
};

/**
 * The keys name what a press does, not the present state: a folded banner shows `expand`, the
 * chevron down, and an open one shows `collapse`, the chevron up.
 */
export const ACTION_ICONS = {
  search: 'magnify',
  scan: 'barcode-scan',
  add: 'plus',
  startBill: 'receipt-text-plus-outline',
  share: 'share-variant-outline',
  edit: 'pencil-outline',
  delete: 'trash-can-outline',
  call: 'phone-outline',
  refresh: 'refresh',
  close: 'close',
  expand: 'chevron-down',
  collapse: 'chevron-up',
  next: 'chevron-right',
  overflow: 'dots-vertical',
  sort: 'sort-variant',
  showPassword: 'eye-outline',
  hidePassword: 'eye-off-outline',
  signOut: 'logout',
} as const satisfies Record<string, IconName>;
