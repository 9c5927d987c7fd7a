/*
 * Ends a list that is read page by page. While fewer records are loaded than the total, it shows
 * both counts and a button that calls `loadMore`; otherwise just a spacer is left. Loading and
 * failure come in through `list`, so the footer keeps no state of its own.
 */
import { StyleSheet, View } from 'react-native';

import { formatQuantity } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { AppButton } from '../buttons/AppButton';
import { Text } from '../display/Text';

interface PagedFooterProps {
  /** From `usePagedList`. */
  list: {
    query: { data?: { items: readonly unknown[]; totalCount: number } };
    loadMore: () => Promise<void>;
    loadingMore: boolean;
    /**
     * When set, its message shows above the button, which then offers to try again; the press
     * calls the same `loadMore`.
     */
    moreError: Error | null;
  };
  /** The screen shows only some of the loaded records. */
  filtered?: boolean;
  /** What a filtered list is of, in the plural. */
  noun?: string;
  testID?: string;
}

/** Says how much of a long list is loaded, and loads more of it. */
export function PagedFooter({
  list: { query, loadMore, loadingMore, moreError },
  filtered = false,
  noun,
  testID,
}: PagedFooterProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // Without data both counts are 0, so the next check ends in the spacer and no button shows.
  const { items = [], totalCount: total = 0 } = query.data ?? {};
  const loaded = items.length;
  // With 50 of 120 loaded the button stays. A total that has dropped below the loaded count also
  // ends the list.
  if (loaded >= total) return <View style={styles.end} />;
  // Even when filtered, the first number counts the loaded records and not those on screen, hence
  // the other wording.
  return (
    <View style={styles.footer}>
      <Text variant="bodyMedium" style={[styles.text, { color: colors.onSurfaceVariant }]}>
        {t(filtered ? 'catalog.paging.lookedThrough' : 'catalog.paging.showing', {
          loaded: formatQuantity(loaded),
          total: formatQuantity(total),
          noun,
        })}
      </Text>
      {moreError && (
        <Text variant="bodyMedium" aria-live="polite" style={[styles.text, { color: colors.error }]}>
          {moreError.message}
        </Text>
      )}
      <AppButton
        variant="tonal"
        icon="chevron-down"
        title={moreError ? t('common.actions.tryAgain') : t('catalog.paging.loadMore')}
        loading={loadingMore}
        onPress={() => void loadMore()}
        testID={testID}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  end: { height: spacing.lg },
  footer: { alignItems: 'center', gap: spacing.sm, marginTop: spacing.lg },
  text: { textAlign: 'center' },
});
