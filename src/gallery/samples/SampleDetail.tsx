/*
 * Draws the detail pane for one account: a large card with what is owed, two smaller figures, a
 * note and a button to clear the selection. It keeps no state; the account comes from the parent,
 * and the button only reports back through onClear.
 */
import { ScrollView } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { KpiCard } from '@/components/cards/KpiCard';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { useResponsive } from '@/components/layout/useResponsive';
import { spacing } from '@/theme/tokens';

import type { Account } from './accounts';
import { PaneNote } from './PaneNote';

interface SampleDetailProps {
  account: Account;
  onClear: () => void;
}

/**
 * The two monthly figures are fixed, so they stay the same whichever account is selected.
 */
export function SampleDetail({ account, onClear }: SampleDetailProps) {
  const { gutter } = useResponsive();
  // nestedScrollEnabled lets the pane scroll on Android when it sits inside another scrolling
  // view.
  return (
    <ScrollView nestedScrollEnabled contentContainerStyle={{ padding: gutter, gap: spacing.lg }}>
      <KpiCard
        size="lg"
        label={account.name}
        value={account.owed}
        icon="account-cash-outline"
        tone={account.tone}
        caption={account.about}
      />
      <ResponsiveGrid maxColumns={2}>
        <KpiCard label="Bills this month" value={6} format="count" />
        <KpiCard label="Paid this month" value={9200} />
      </ResponsiveGrid>
      <PaneNote />
      <AppButton variant="text" title="Clear selection" onPress={onClear} testID="design-split-clear" />
    </ScrollView>
  );
}
