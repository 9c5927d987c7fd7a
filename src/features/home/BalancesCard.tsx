/*
 * Shows what is outstanding to suppliers and from customers, one tile for each balance that the
 * summary holds. TILES supplies what differs between the two kinds, and BalanceTile works out the
 * overdue share once for the bar, the text and the spoken label. A tile opens its list only if the
 * user has the permission and the screen exists.
 */
import { StyleSheet, View } from 'react-native';

import { ProgressBar } from '@/charts/ProgressBar';
import { shareText, spokenShare } from '@/charts/shares/shareText';
import { AppCard } from '@/components/cards/AppCard';
import { MoneyText } from '@/components/display/MoneyText';
import { SilentIcon } from '@/components/display/SilentIcon';
import { Text } from '@/components/display/Text';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { FadeInView } from '@/components/motion/FadeInView';
import { staggerDelay } from '@/components/motion/Stagger';
import { formatInr } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { hasScreen, openScreen } from '@/navigation/openScreen';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { Balance, DashboardSummary } from './dashboardSummary';

/**
 * The text entry is a stem for two translation keys: 'toSuppliers' gives home.balances.toSuppliers
 * and home.balances.toSuppliersOverdue. The const assertion keeps these strings as literal types,
 * so the keys and routes built from them can be checked.
 */
const TILES = {
  payables: {
    icon: 'truck-outline',
    text: 'toSuppliers',
    route: 'Payables',
    permission: 'purchases.view',
  },
  receivables: {
    icon: 'account-group-outline',
    text: 'byCustomers',
    route: 'Receivables',
    permission: 'customers.view',
  },
} as const;

/** With less the label, which names what is overdue, breaks into four lines. */
const NARROWEST_TILE = 234;

interface BalancesCardProps extends Pick<DashboardSummary, 'payables' | 'receivables'> {
  enterIndex: number;
}

/** What the business owes, and what it is owed. */
export function BalancesCard({ enterIndex, ...balances }: BalancesCardProps) {
  const t = useT();
  // A missing balance leaves out its tile, while the section title stays; the caller mounts this
  // card only when at least one of the two is present.
  const { payables, receivables } = balances;
  return (
    <FadeInView delay={staggerDelay(enterIndex)} style={styles.section}>
      <SectionHeader title={t('home.balances.title')} />
      <ResponsiveGrid minItemWidth={NARROWEST_TILE} maxColumns={2}>
        {payables && <BalanceTile kind="payables" balance={payables} />}
        {receivables && <BalanceTile kind="receivables" balance={receivables} />}
      </ResponsiveGrid>
    </FadeInView>
  );
}

function BalanceTile({ kind, balance }: { kind: keyof typeof TILES; balance: Balance }) {
  const t = useT();
  const { can } = useAuth();
  const { colors } = useAppTheme();
  const { icon, text, route, permission } = TILES[kind];
  const { outstanding, overdue } = balance;
  // Null means there is no share to draw, which also keeps a zero outstanding out of the division.
  // An overdue 250 of 1,000 gives 0.25; an overdue 1,200 of 1,000 is capped at 1 so that the bar
  // can't run past its end.
  const share = outstanding > 0 && overdue > 0 ? Math.min(1, overdue / outstanding) : null;
  const label =
    overdue > 0
      ? t(`home.balances.${text}Overdue`, { amount: formatInr(overdue) })
      : t(`home.balances.${text}`);
  // Used twice, in the label of the whole card and in that of the bar. It takes spokenShare,
  // whereas the visible line takes shareText.
  const spokenOverdue =
    share === null
      ? t('home.balances.nothingOverdueSpoken')
      : t('home.balances.overdueShare', { share: spokenShare(share) });
  const spoken = { label, amount: formatInr(outstanding), overdue: spokenOverdue };
  // Both conditions count: the permission alone isn't enough where hasScreen doesn't find the
  // route. Otherwise onPress is undefined and the card only informs.
  const mayOpen = can(permission) && hasScreen(route);

  return (
    <AppCard
      icon={icon}
      title={label}
      onPress={mayOpen ? () => openScreen(route) : undefined}
      accessibilityLabel={t('home.balances.spoken', spoken)}
      testID={`home-${kind}`}
    >
      <MoneyText fit variant="headlineSmall" amount={outstanding} />
      {share === null ? (
        <View style={styles.clear}>
          <SilentIcon icon="check-circle-outline" size={16} color={colors.success} />
          <Text variant="bodyMedium" style={{ color: colors.success }}>
            {t('home.balances.nothingOverdue')}
          </Text>
        </View>
      ) : (
        <View style={styles.overdue}>
          <ProgressBar value={share} tone="error" accessibilityLabel={spokenOverdue} />
          <Text variant="bodyMedium">{t('home.balances.overdueShare', { share: shareText(share) })}</Text>
        </View>
      )}
    </AppCard>
  );
}

const styles = StyleSheet.create({
  section: { gap: spacing.md },
  clear: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
  overdue: { gap: spacing.xs },
});
