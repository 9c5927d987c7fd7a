/*
 * Offers product search and scanning as one trigger, or a sentence in its place when the user
 * can't add products. The rights decide which of the two appears; the openers from `useDialogs`
 * supply what the trigger does when pressed.
 */
import { StyleSheet } from 'react-native';

import { Text } from '@/components/display/Text';
import { useResponsive } from '@/components/layout/useResponsive';
import { SearchTrigger } from '@/devices/search/SearchTrigger';
import { useT } from '@/i18n/useLanguage';
import { useAppTheme } from '@/theme/useAppTheme';

import { useOpener } from './useDialogs';
import { useSellingRights } from './useSellingRights';

/** The way to the products; for users who can't add any it says why. */
export function SearchButton() {
  const t = useT();
  const { colors } = useAppTheme();
  const { sizeClass } = useResponsive();
  const searching = useOpener('search');
  const scanning = useOpener('scan');
  const { canSell, canAdd } = useSellingRights();

  // Two cases end here. Someone who may sell but not add reads that there is no search; someone
  // who may not sell reads that the counter is read-only, and only that text carries the test ID.
  if (!canAdd) {
    return (
      <Text
        variant="bodyMedium"
        style={[styles.wide, { color: colors.onSurfaceVariant }]}
        testID={canSell ? undefined : 'billing-readonly'}
      >
        {t(canSell ? 'billing.counter.noSearch' : 'billing.counter.readOnly')}
      </Text>
    );
  }
  return (
    <SearchTrigger
      {...searching}
      placeholder={t(sizeClass === 'compact' ? 'billing.counter.searchShort' : 'billing.counter.search')}
      accessibilityHint={t('billing.counter.searchHint')}
      onScanPress={scanning.onPress}
      style={styles.wide}
      testID="billing-add"
    />
  );
}

const styles = StyleSheet.create({ wide: { flex: 1 } });
