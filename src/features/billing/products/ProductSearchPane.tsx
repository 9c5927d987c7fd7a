/*
 * Shows a search field with the recent and found products below it. The hook useProductSearch
 * holds the query, the results and the product being opened, while this component decides which
 * list or message is visible. Submitted text and scanned codes both go through one lookup, and a
 * tapped row goes straight to the hook's pick. A ref to the field lets the focus return there for
 * the next entry.
 */
import { useRef } from 'react';
import { ScrollView, StyleSheet, View, type TextInput } from 'react-native';

import { FormError, ListGroup, SectionHeader, SkeletonList } from '@/components';
import { Text } from '@/components/display/Text';
import { ROW_INSET } from '@/components/lists/rowInset';
import { AppSearch } from '@/devices/search/AppSearch';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { MOST_LISTED, type ListedProduct } from './listedProduct';
import { PaneRow } from './PaneRow';
import { useProductSearch, type ProductTaker } from './useProductSearch';

/**
 * Required makes both callbacks mandatory here, even where ProductTaker leaves them optional.
 */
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
  // Spaces alone count as blank, so the recent products stay visible.
  const isBlank = !query.trim();
  // An error gives an empty list instead of a missing one. Otherwise the placeholder rows, which
  // stand for results that haven't arrived, would hide the error's message.
  const found = search.error ? [] : search.found;

  // The focus returns only when the lookup reports success. Typed text leaves isBarcode undefined;
  // only the scanner sets it.
  const take = async (text: string, isBarcode?: boolean) => {
    if (await lookUp(text, isBarcode)) input.current?.focus();
  };

  // With a blank query both lists can be on screen with the same product. The kind keeps their
  // test IDs apart, such as "billing-search-recent-7" and "billing-search-item-7".
  const group = (kind: 'recent' | 'item', products: readonly ListedProduct[]) => (
    <ListGroup inset={compact ? 0 : ROW_INSET}>
      {products.map((product) => (
        <PaneRow
          key={product.id}
          product={product}
          openingId={openingId}
          compact={compact}
          onPick={pick}
          testID={`${testID}-${kind}-${product.id}`}
        />
      ))}
    </ListGroup>
  );
  const note = (text: string) => (
    <Text variant="bodyMedium" style={[styles.note, { color: colors.onSurfaceVariant }]}>
      {text}
    </Text>
  );

  // The error has to be checked first, because a failed search also arrives here as an empty list.
  // After that, answeredTerm separates a term without matches from an empty list that no term was
  // asked for.
  function nothingFound(): string {
    if (search.error) return search.error.message;
    return t(search.answeredTerm ? 'billing.search.noMatches' : 'billing.search.noProducts');
  }

  // Submitting with "submit" keeps the field focused, and "handled" lets a tap reach a row while
  // the keyboard is open, where the first tap would otherwise just close it. The closing note
  // appears once the list reaches MOST_LISTED, so 20 rows would show it if that were the limit.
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
            {group('recent', recent)}
          </>
        )}
        {!found && <SkeletonList rows={4} />}
        {found?.length === 0 && note(nothingFound())}
        {found && found.length > 0 && (
          <>
            {!compact && (
              <SectionHeader title={t(isBlank ? 'billing.search.products' : 'billing.search.results')} />
            )}
            {group('item', found)}
          </>
        )}
        {found &&
          found.length >= MOST_LISTED &&
          note(t('billing.search.showingFirst', { count: MOST_LISTED }))}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  pane: { flex: 1, gap: spacing.md },
  lists: { gap: spacing.sm, paddingBottom: spacing.lg },
  note: { textAlign: 'center', paddingVertical: spacing.md },
});
