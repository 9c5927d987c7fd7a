/*
 * Shows the key figures of purchasing as cards in two groups: what is owed and overdue for all
 * branches, and the drafts and open orders under the name of the current branch. The queries come
 * in from the caller; nothing is fetched here. Each one is used twice, for its value through
 * settled, which yields undefined unless the query is ready, and for its status, which drives the
 * loading state of the card. Pressing a card navigates to the list behind the figure.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { KpiCard } from '@/components/cards/KpiCard';
import { Text } from '@/components/display/Text';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { useResponsive } from '@/components/layout/useResponsive';
import type { OptionalQuery } from '@/data/useOptionalQuery';
import { formatInr } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { hasScreen } from '@/navigation/openScreen';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { Ageing } from '../../ledger/ageing';

/**
 * The first amount that is shown without decimals: 100000 becomes a text in whole rupees, while
 * 99999.50 is still handed to the card as a number.
 */
const LAKH = 100_000;

interface FiguresProps {
  payables: OptionalQuery<Ageing>;
  drafts: OptionalQuery<number>;
  orders: OptionalQuery<{ open: number; mayBeMore: boolean }>;
  navigation: ScreenProps<'Purchasing'>['navigation'];
}

/** What is owed in the whole business, and what waits at the branch. */
export function Figures({ payables, drafts, orders, navigation }: FiguresProps) {
  const t = useT();
  const { branch } = useAuth();
  const { sizeClass } = useResponsive();
  // Without a payables screen the handler is undefined, so the two cards of this group have
  // nowhere to lead.
  const openPayables = hasScreen('Payables') ? () => navigation.navigate('Payables') : undefined;
  // The empty object lets both names be taken apart while nothing is settled; they are then
  // undefined, and the overdue card stays neutral, just as it does for 0.
  const { owed, overdue } = settled(payables) ?? {};
  const draftCount = settled(drafts);
  // Holds the count together with mayBeMore, which adds a caption saying that only the latest
  // orders were looked at.
  const openOrders = settled(orders);
  const isPhone = sizeClass === 'compact';
  /** Cards side by side have no room for the paise of a lakh. */
  const rupees = (amount: number | undefined) =>
    amount !== undefined && amount >= LAKH
      ? ({ format: 'text', value: formatInr(amount, { decimals: 0 }) } as const)
      : ({ format: 'inr', value: amount } as const);

  // On a compact screen the two groups stand below each other, else side by side. The orders card
  // is left out entirely when the app has no such screen.
  return (
    <View style={isPhone ? styles.stacked : styles.beside}>
      <Group label={t('purchasing.home.allBranches')}>
        <KpiCard
          label={t('purchasing.home.youOwe')}
          labelLines={2}
          {...rupees(owed)}
          tone="indigo"
          icon="truck-outline"
          loading={payables.status === 'loading'}
          onPress={openPayables}
          testID="purchasing-kpi-owed"
        />
        <KpiCard
          label={t('purchasing.home.overdue')}
          labelLines={2}
          {...rupees(overdue)}
          tone={overdue ? 'error' : 'neutral'}
          icon="alert-circle-outline"
          loading={payables.status === 'loading'}
          onPress={openPayables}
          testID="purchasing-kpi-overdue"
        />
      </Group>
      <Group label={branch?.name ?? ''}>
        <KpiCard
          label={t('purchasing.home.draftsToPost')}
          labelLines={2}
          value={draftCount}
          format="count"
          tone={draftCount ? 'warning' : 'neutral'}
          icon="file-document-edit-outline"
          loading={drafts.status === 'loading'}
          onPress={() => navigation.navigate('Receipts')}
          testID="purchasing-kpi-drafts"
        />
        {hasScreen('Orders') && (
          <KpiCard
            label={t('purchasing.home.openOrders')}
            labelLines={2}
            value={openOrders?.open}
            format="count"
            tone="teal"
            icon="clipboard-text-outline"
            caption={openOrders?.mayBeMore ? t('purchasing.home.latestOrders') : undefined}
            loading={orders.status === 'loading'}
            onPress={() => navigation.navigate('Orders')}
            testID="purchasing-kpi-orders"
          />
        )}
      </Group>
    </View>
  );
}

/** A figure that couldn't be loaded anew isn't shown. */
function settled<T>({ status, data }: OptionalQuery<T>): T | undefined {
  // Data may still be present under another status; it is dropped here so that an old amount can't
  // pass for the present one.
  return status === 'ready' ? data : undefined;
}

/**
 * Two columns at most, so the two cards of a group share a row where the width allows it.
 */
function Group({ label, children }: { label: string; children: ReactNode }) {
  const { colors } = useAppTheme();
  return (
    <View style={styles.group}>
      <Text role="heading" variant="labelLarge" style={{ color: colors.onSurfaceVariant }}>
        {label}
      </Text>
      <ResponsiveGrid minItemWidth={140} maxColumns={2}>
        {children}
      </ResponsiveGrid>
    </View>
  );
}

const styles = StyleSheet.create({
  stacked: { gap: spacing.lg },
  beside: { flexDirection: 'row', gap: spacing.lg },
  group: { flexGrow: 1, flexShrink: 1, gap: spacing.sm },
});
