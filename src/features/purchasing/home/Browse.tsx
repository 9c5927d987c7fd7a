/*
 * Lists the ways from the purchasing home into its lists, as one group of rows in a fixed order. A
 * table gives each row its route, icon and, for some, a permission; rendering filters that table
 * by the screens there are and by the user's rights, then turns what is left into rows that
 * navigate to their route. The titles and descriptions come from translation keys built from the
 * row's key, so a new row needs both texts.
 */
import { StatusChip } from '@/components/display/StatusChip';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { useT } from '@/i18n/useLanguage';
import { hasScreen } from '@/navigation/openScreen';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

/** The lists of purchasing in their order; some need a right of their own. */
const LISTS = [
  {
    key: 'reorder',
    route: 'Reorder',
    icon: 'cart-arrow-down',
    permission: 'ai.forecast',
    testID: 'purchasing-reorder',
  },
  { key: 'receipts', route: 'Receipts', icon: 'truck-delivery-outline', testID: 'purchasing-receipts' },
  { key: 'orders', route: 'Orders', icon: 'clipboard-text-outline', testID: 'purchasing-orders' },
  { key: 'returns', route: 'PurchaseReturns', icon: 'keyboard-return', testID: 'purchasing-returns' },
  {
    key: 'expiryReturns',
    route: 'ExpiryReturns',
    icon: 'calendar-remove-outline',
    permission: 'purchases.approve',
    testID: 'purchasing-expiry-returns',
  },
  { key: 'payables', route: 'Payables', icon: 'cash-multiple', testID: 'purchasing-payables' },
  {
    key: 'suppliers',
    route: 'Suppliers',
    icon: 'truck-outline',
    permission: 'suppliers.view',
    testID: 'purchasing-suppliers',
  },
] as const;

interface BrowseProps extends Pick<ScreenProps<'Purchasing'>, 'navigation'> {
  /** Undefined while nobody knows. */
  drafts: number | undefined;
}

/**
 * The default of 0 treats an unknown number of drafts like none: the chip on the receipts row
 * appears only above 0, so nothing flashes up while the count loads.
 */
export function Browse({ drafts = 0, navigation }: BrowseProps) {
  const t = useT();
  const { can } = useAuth();
  // A list without a permission of its own needs only its screen, hence the test with "in" before
  // the right is asked for.
  return (
    <ListGroup title={t('purchasing.home.browse')}>
      {LISTS.filter((list) => hasScreen(list.route) && (!('permission' in list) || can(list.permission))).map(
        ({ key, route, icon, testID }) => (
          <ListRow
            key={key}
            leading={{ icon }}
            title={t(`purchasing.home.${key}`)}
            description={t(`purchasing.home.${key}Description`)}
            descriptionLines={0}
            trailing={
              key === 'receipts' &&
              drafts > 0 && (
                <StatusChip size="sm" tone="warning" label={t('purchasing.home.drafts', { count: drafts })} />
              )
            }
            chevron
            onPress={() => navigation.navigate(route)}
            testID={testID}
          />
        ),
      )}
    </ListGroup>
  );
}
