import { useRef } from 'react';
import { ScrollView, StyleSheet, View, type TextInput } from 'react-native';

import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { SkeletonList } from '@/components/states/SkeletonList';
import { AppSearch } from '@/devices/search/AppSearch';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { MOST_LISTED } from './listedProduct';
import { PaneGroup } from './PaneGroup';
import { useProductSearch, type ProductTaker } from './useProductSearch';

interface ProductSearchPaneProps extends Required<ProductTaker> {
  /** The keyboard leaves little room. */
  compact?: boolean;
  testID?: string;
}

/** Finds products beside the bill. Its field stays ready for the next name, barcode or scan. */
export function ProductSearchPane({
  onPick,
  onScanAdd,
  compact = false,
  testID = 'billing-search',
}: ProductSearchPaneProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const input = useRef<TextInput>(null);
  const { query, search, openingId, problem, recent, pick, lookUp, field } = useProductSearch({
    unknownBarcode: 'billing.search.noBarcode',
    onPick,
    onScanAdd,
  });
  const isBlank = !query.trim();
  const found = search.error ? [] : search.found;

  const take = async (text: string, isBarcode?: boolean) => {
    if (await lookUp(text, isBarcode)) input.current?.focus();
  };

  function nothingFound(): string {
    if (search.error) return search.error.message;
    return t(search.answeredTerm ? 'billing.search.noMatches' : 'billing.search.noProducts');
  }

  const rows = { openingId, compact, onPick: pick };
  const note = [styles.note, { color: colors.onSurfaceVariant }];
  return (
    <View style={styles.pane}>
      <AppSearch
        {...field}
        ref={input}
        placeholder={t('billing.counter.search')}
        submitBehavior="submit"
        onSubmitEditing={(text) => void take(text)}
        onScan={(code) => void take(code, true)}
        onScanSessionEnd={() => input.current?.focus()}
        scannerHint={!compact}
        testID={testID}
      />
      <FormError message={problem} testID={`${testID}-error`} />
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.lists}>
        {isBlank && recent.length > 0 && (
          <>
            <SectionHeader icon="history" title={t('billing.search.recent')} />
            <PaneGroup products={recent} {...rows} testID={`${testID}-recent`} />
          </>
        )}
        {!found && <SkeletonList rows={4} />}
        {found?.length === 0 && (
          <Text variant="bodyMedium" style={note}>
            {nothingFound()}
          </Text>
        )}
        {found && found.length > 0 && (
          <>
            {!compact && (
              <SectionHeader title={t(isBlank ? 'billing.search.products' : 'billing.search.results')} />
            )}
            <PaneGroup products={found} {...rows} testID={`${testID}-item`} />
          </>
        )}
        {found && found.length >= MOST_LISTED && (
          <Text variant="bodyMedium" style={note}>
            {t('billing.search.showingFirst', { count: MOST_LISTED })}
          </Text>
        )}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  pane: { flex: 1, gap: spacing.md },
  lists: { gap: spacing.sm, paddingBottom: spacing.lg },
  note: { textAlign: 'center', paddingVertical: spacing.md },
});
