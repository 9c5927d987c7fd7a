/*
 * Offers the common purchasing tasks as tiles, with receiving goods set apart as the main one. The
 * table of actions is filtered by existing screens and the user's rights, the rest become tiles,
 * and these are split by key into the wide main tile and a grid for the others. Pressing a tile
 * opens its route, except for a return, which starts from the list of receipts.
 */
import { StyleSheet, View } from 'react-native';

import { QuickActionTile } from '@/components/cards/QuickActionTile';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { useT } from '@/i18n/useLanguage';
import { hasScreen } from '@/navigation/openScreen';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

/** The common tasks in the order in which they are offered, each with the screen and the right that it needs. */
const ACTIONS = [
  {
    key: 'receive',
    route: 'ReceiptForm',
    icon: 'truck-delivery-outline',
    tone: 'indigo',
    permission: 'purchases.create',
    testID: 'purchasing-receive',
  },
  {
    key: 'importInvoice',
    route: 'InvoiceImport',
    icon: 'file-upload-outline',
    tone: 'blue',
    permission: 'purchases.create',
    testID: 'purchasing-import-invoice',
  },
  {
    key: 'newOrder',
    route: 'OrderForm',
    icon: 'clipboard-plus-outline',
    tone: 'teal',
    permission: 'purchases.create',
    testID: 'purchasing-new-order',
  },
  {
    key: 'recordPayment',
    route: 'Payables',
    icon: 'cash-fast',
    tone: 'green',
    permission: 'purchases.payments',
    testID: 'purchasing-pay',
  },
  {
    key: 'returnGoods',
    route: 'PurchaseReturnForm',
    icon: 'keyboard-return',
    tone: 'plum',
    permission: 'purchases.approve',
    testID: 'purchasing-return',
  },
] as const;

/**
 * Must equal the key of one of the actions; that tile gets the primary look and stands above the
 * grid.
 */
const MAIN = 'receive';

export function QuickActions({ navigation }: Pick<ScreenProps<'Purchasing'>, 'navigation'>) {
  const t = useT();
  const { can } = useAuth();
  const actions = ACTIONS.filter(({ route, permission }) => hasScreen(route) && can(permission));
  // Leaves out the heading too, so a user without any of these rights doesn't see an empty
  // section.
  if (actions.length === 0) return null;

  // The route of a return still counts for the filter above, although pressing its tile leads to
  // the receipts with all of them shown and a hint on what to do.
  const open = (route: (typeof ACTIONS)[number]['route']) =>
    // A return begins with the receipt that the goods came with.
    route === 'PurchaseReturnForm'
      ? navigation.navigate('Receipts', { filter: 'all', hint: t('purchasing.returnHint') })
      : navigation.navigate(route);

  // The key does double duty: React needs it for the list, and the split below reads it back from
  // the finished elements.
  const tiles = actions.map(({ key, route, icon, tone, testID }) => (
    <QuickActionTile
      key={key}
      icon={icon}
      tone={tone}
      label={t(`purchasing.home.${key}`)}
      description={t(`purchasing.home.${key}Description`)}
      variant={key === MAIN ? 'primary' : 'default'}
      layout={key === MAIN ? 'row' : 'auto'}
      onPress={() => open(route)}
      testID={testID}
    />
  ));

  // Without the right to receive goods the first filter yields an empty list, and the grid follows
  // the heading directly.
  return (
    <View style={styles.section}>
      <SectionHeader title={t('purchasing.home.quickActions')} />
      {tiles.filter(({ key }) => key === MAIN)}
      <ResponsiveGrid minItemWidth={140} maxColumns={2}>
        {tiles.filter(({ key }) => key !== MAIN)}
      </ResponsiveGrid>
    </View>
  );
}

const styles = StyleSheet.create({ section: { gap: spacing.md } });
