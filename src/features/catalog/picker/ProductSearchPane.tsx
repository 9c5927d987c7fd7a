/*
 * Keeps a search field with its results beside the bill. The search hook supplies the text, lists,
 * problem and the id of the product being opened; typed and scanned input goes through take, and
 * tapped rows through pick. After a successful lookup the focus returns to the field, so entries
 * can follow one another without a tap. Recent products and results share the same row settings,
 * so an opening product locks the rows of both lists.
 */
import { useImperativeHandle, useRef, type Ref } from 'react';
import { ScrollView, StyleSheet, View, type HostInstance, type TextInput } from 'react-native';

import { SilentIcon } from '@/components/display/SilentIcon';
import { Spinner } from '@/components/display/Spinner';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { ROW_INSET } from '@/components/lists/RowDivider';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { SkeletonList } from '@/components/states/Skeleton';
import { useScansTaken } from '@/devices/scanning/useScansTaken';
import { AppSearch } from '@/devices/search/AppSearch';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import { KEEP_FOCUS } from '@/platform/controls';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { useProductSearch, usualPackName, type ListedProduct, type ProductTaker } from './useProductSearch';
import { MOST_LISTED } from '../products/product';

/**
 * Required makes every member of ProductTaker mandatory here, including those that it leaves
 * optional.
 */
interface ProductSearchPaneProps extends Required<ProductTaker> {
  /** The keyboard leaves little room. */
  compact?: boolean;
  /** Of the search field. */
  ref?: Ref<HostInstance>;
  /**
   * Also the stem for the identifiers of the error, the recent rows and the result rows, so
   * changing it changes them too.
   */
  testID?: string;
}

/** Finds products beside the bill. Its field stays ready for the next name, barcode or scan. */
export function ProductSearchPane({
  onPick,
  onScanAdd,
  compact = false,
  ref,
  testID = 'billing-search',
}: ProductSearchPaneProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const input = useRef<TextInput>(null);
  // The pane needs the input for its own focus calls, so it keeps a ref and exposes the same
  // element through the caller's. Without a dependency list the handle is renewed after each
  // render.
  useImperativeHandle(ref, () => input.current as HostInstance);
  // Unlike the picker, the pane passes no visibility or text to start with.
  const { soughtText, search, openingId, problem, recent, pick, lookUp, field } = useProductSearch({
    unknownBarcode: 'billing.search.noBarcode',
    onPick,
    onScanAdd,
  });
  const isBlank = !soughtText.trim();
  // An error counts as an empty list, not as a missing one. Missing means that no answer has come
  // yet and shows the skeleton; empty leads to the text from nothingFound, which tells the error.
  const found = search.error ? [] : search.found;

  // The focus moves only after a successful lookup; a failed one leaves it where it was, with the
  // problem shown under the field. Scans pass true so that their text is treated as a barcode,
  // while typed text leaves that open.
  const take = async (text: string, isBarcode?: boolean) => {
    if (await lookUp(text, isBarcode)) input.current?.focus();
  };
  // Scanner input takes the same path as the camera, and the hook also gets a way to focus the
  // field.
  useScansTaken((code) => void take(code, true), { focus: () => input.current?.focus() });

  // Called only for an empty list. The error is checked first because it produces that empty list
  // too. After that, answeredTerm separates a search without matches from a catalogue that lists
  // nothing.
  function nothingFound(): string {
    if (search.error) return search.error.message;
    return t(search.answeredTerm ? 'billing.search.noMatches' : 'billing.search.noProducts');
  }

  // Spread into both groups, so recent products and results react to the same openingId.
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

interface PaneGroupProps extends Omit<PaneRowProps, 'product'> {
  products: readonly ListedProduct[];
}

/** Products beside the bill. A tap leaves the focus in the search field, ready for the next scan. */
function PaneGroup({ products, testID, ...row }: PaneGroupProps) {
  // KEEP_FOCUS wraps the whole group, so it covers each row in it. Compact rows have no leading
  // icon, hence the inset of 0.
  return (
    <View {...KEEP_FOCUS}>
      <ListGroup inset={row.compact ? 0 : ROW_INSET}>
        {products.map((product) => (
          <PaneRow key={product.id} product={product} {...row} testID={`${testID}-${product.id}`} />
        ))}
      </ListGroup>
    </View>
  );
}

/**
 * A null openingId means that nothing is on its way and every row can be tapped.
 */
interface PaneRowProps {
  product: ListedProduct;
  /** The product that is on its way to the bill; until it is there, no other can be tapped. */
  openingId: string | null;
  compact: boolean;
  onPick: (productId: string) => void;
  testID: string;
}

/**
 * With openingId "a", row "a" shows the spinner and stays enabled, while row "b" keeps its plus
 * sign and is disabled. The description skips a missing shelf, generic name or pack, so no
 * separator is left over.
 */
function PaneRow({ product, openingId, compact, onPick, testID }: PaneRowProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { id, name, genericName, shelfCode, requiresPrescription } = product;
  return (
    <ListRow
      leading={compact ? undefined : { icon: 'pill', tone: 'teal' }}
      dense={compact}
      title={name}
      // Even above the keyboard a long name shows its strength.
      titleLines={compact ? 2 : undefined}
      description={[shelfCode, genericName, localizeWord('packName', usualPackName(product) ?? '')]
        .filter(Boolean)
        .join(' · ')}
      descriptionLines={compact ? 1 : undefined}
      trailing={
        <View style={styles.end}>
          {requiresPrescription && <StatusChip size="sm" tone="info" label="Rx" />}
          {id === openingId ? <Spinner /> : <SilentIcon icon="plus-circle-outline" color={colors.primary} />}
        </View>
      }
      disabled={openingId !== null && openingId !== id}
      accessibilityHint={t('billing.search.addsHint')}
      onPress={() => onPick(id)}
      testID={testID}
    />
  );
}

const styles = StyleSheet.create({
  pane: { flex: 1, gap: spacing.md },
  lists: { gap: spacing.sm, paddingBottom: spacing.lg },
  note: { textAlign: 'center', paddingVertical: spacing.md },
  end: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
});
