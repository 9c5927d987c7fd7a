/*
 * Lists the home screen's shortcuts as data and picks the welcome text for somebody without a
 * dashboard. Both parts get the caller's `can` function instead of reading the session themselves,
 * so the same permissions lead to the same choice wherever they are asked. A shortcut carries its
 * own test in `allowed`, and whoever shows the list has to call that test before offering the
 * `route`.
 */
import { FEATURES } from '@/api/config';
import type { TextKey } from '@/i18n/translate';
import type { RouteName } from '@/navigation/routes';
import type { ToneName } from '@/theme/tones';

type Can = (permission: string) => boolean;

interface QuickAction {
  key: string;
  /** The action's name in the texts. */
  text: 'invoices' | 'customers' | 'receive' | 'lowStock' | 'counts' | 'assistant';
  icon: string;
  tone: ToneName;
  /**
   * Takes both arguments for every action, though those built with `needs` ignore the second.
   */
  allowed: (can: Can, aiProvider: boolean | null) => boolean;
  route: RouteName;
}

const needs = (permission: string) => (can: Can) => can(permission);

export const QUICK_ACTIONS: readonly QuickAction[] = [
  {
    key: 'invoices',
    text: 'invoices',
    icon: 'receipt-text-outline',
    tone: 'green',
    allowed: needs('sales.view'),
    route: 'Invoices',
  },
  {
    key: 'customers',
    text: 'customers',
    icon: 'account-group-outline',
    tone: 'rose',
    allowed: needs('customers.view'),
    route: 'Customers',
  },
  {
    key: 'receive',
    text: 'receive',
    icon: 'truck-delivery-outline',
    tone: 'indigo',
    allowed: needs('purchases.create'),
    route: 'ReceiptForm',
  },
  {
    key: 'low-stock',
    text: 'lowStock',
    icon: 'arrow-down-bold',
    tone: 'teal',
    allowed: needs('inventory.view'),
    route: 'LowStock',
  },
  {
    key: 'counts',
    text: 'counts',
    icon: 'clipboard-list-outline',
    tone: 'plum',
    allowed: needs('inventory.view'),
    route: 'Counts',
  },
  {
    key: 'assistant',
    text: 'assistant',
    icon: 'robot-outline',
    tone: 'green',
    // Only an explicit false blocks the action here; with null it stays, which a plain truth test
    // would change.
    allowed: (can, aiProvider) => FEATURES.askTarvelo && can('ai.assistant') && aiProvider !== false,
    route: 'Assistant',
  },
];

/** What somebody without a dashboard can do next. */
export function welcomeBody(can: Can): TextKey {
  const maySell = can('sales.create');
  // Looking takes both permissions: `inventory.view` alone, without `sales.create`, ends at
  // 'home.welcome.none'.
  const mayLook = can('inventory.view') && can('catalog.view');
  if (maySell) return mayLook ? 'home.welcome.billOrLook' : 'home.welcome.bill';
  return mayLook ? 'home.welcome.look' : 'home.welcome.none';
}
