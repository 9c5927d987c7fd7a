/*
 * Draws a row with the product search, or the reason why there is none, followed by voice and
 * invoices. Searching, scanning and speaking are left to the caller's callbacks, while the
 * invoices open by navigation from here. NoSearch and OtherActions are exported too, so each can
 * also stand without the row.
 */
import { StyleSheet, View } from 'react-native';

import { AppButton, AppIconButton } from '@/components';
import { Text } from '@/components/display/Text';
import { useResponsive } from '@/components/layout/useResponsive';
import { SearchTrigger } from '@/devices/search/SearchTrigger';
import { useT } from '@/i18n/useLanguage';
import { openScreen } from '@/navigation/openScreen';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

/**
 * The search and scan callbacks are required even though they go unused when the user lacks the
 * rights to the search.
 */
interface HeaderActionsProps {
  onSearch: () => void;
  onScan: () => void;
  /** Only where orders can be spoken. */
  onVoice?: () => void;
}

/** The ways to put something on the bill, and to the bills of today. */
export function HeaderActions({ onSearch, onScan, onVoice }: HeaderActionsProps) {
  const t = useT();
  const { sizeClass } = useResponsive();
  const { can } = useAuth();
  const isCompact = sizeClass === 'compact';

  // Searching needs both the right to sell and the right to see the catalogue; lacking either one
  // leads to NoSearch.
  return (
    <View style={styles.row}>
      {can('sales.create') && can('catalog.view') ? (
        <SearchTrigger
          placeholder={t(isCompact ? 'billing.counter.searchShort' : 'billing.counter.search')}
          accessibilityHint={t('billing.counter.searchHint')}
          onPress={onSearch}
          onScanPress={onScan}
          style={styles.search}
          testID="billing-add"
        />
      ) : (
        <NoSearch />
      )}
      <OtherActions onVoice={onVoice} />
    </View>
  );
}

/** Says why nothing can be searched here. */
export function NoSearch() {
  const t = useT();
  const { colors } = useAppTheme();
  // Asks again for the selling right alone. When it is there, NoSearch in the row above can just
  // mean that the catalogue right is lacking, so the text speaks of the search and not of a
  // read-only counter.
  const canSell = useAuth().can('sales.create');
  return (
    <Text
      variant="bodyMedium"
      style={[styles.search, { color: colors.onSurfaceVariant }]}
      testID={canSell ? undefined : 'billing-readonly'}
    >
      {t(canSell ? 'billing.counter.noSearch' : 'billing.counter.readOnly')}
    </Text>
  );
}

/** Speaking an order, and looking at today's invoices. */
export function OtherActions({ onVoice }: Pick<HeaderActionsProps, 'onVoice'>) {
  const t = useT();
  const { sizeClass } = useResponsive();
  const isCompact = sizeClass === 'compact';
  // Built even without onVoice, but then not drawn: the presence of the callback is what decides
  // whether the button shows.
  const voice = {
    icon: 'microphone',
    accessibilityLabel: t('billing.counter.voiceA11y'),
    onPress: onVoice,
    testID: 'billing-voice',
  };
  return (
    <>
      {onVoice &&
        (isCompact ? (
          <AppIconButton variant="tonal" size="lg" {...voice} />
        ) : (
          <AppButton variant="tonal" title={t('billing.counter.voice')} {...voice} />
        ))}
      <AppButton
        variant="text"
        icon={isCompact ? undefined : 'receipt-text-clock-outline'}
        title={t('billing.counter.invoices')}
        accessibilityLabel={t('billing.counter.invoicesA11y')}
        onPress={() => openScreen('Invoices')}
        testID="billing-invoices"
      />
    </>
  );
}

/**
 * The search and the text that replaces it share the same stretch, so the other actions keep their
 * place at the end of the row.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  search: { flex: 1 },
});
