/*
 * Shows a dialog in which a product is found by typing or scanning and handed to the caller. The
 * search hook holds the text, results, recent products and current problem; the dialog decides
 * which of these to show and where the focus goes. Typed text and scanned codes both run through
 * lookUp, while a tapped row goes through pick. Picking doesn't hide the dialog: visible belongs
 * to the caller. Long lists are drawn in two steps so that the first rows appear early.
 */
import { useDeferredValue, useEffect, useEffectEvent, useRef } from 'react';
import { Keyboard, StyleSheet, View, type TextInput } from 'react-native';

import { ApiError } from '@/api/ApiError';
import { CardList } from '@/components/display/CardList';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { TopProgress } from '@/components/feedback/TopProgress';
import { ListRow } from '@/components/lists/ListRow';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { useBillingPath } from '@/components/motion/BillingPath';
import { AppDialog } from '@/components/overlays/AppDialog';
import { EmptyState } from '@/components/states/EmptyState';
import { ErrorState } from '@/components/states/ErrorState';
import { useScansTaken } from '@/devices/scanning/useScansTaken';
import { AppSearch } from '@/devices/search/AppSearch';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import type { FocusTarget } from '@/platform/accessibility';
import { useAppTheme } from '@/theme/useAppTheme';

import { useProductSearch, usualPackName, type ListedProduct, type ProductTaker } from './useProductSearch';
import { codeBehindSearch, looksLikeBarcode } from '../products/barcode';
import { MOST_LISTED } from '../products/product';

/**
 * The handlers for picked and scanned products come from ProductTaker and are passed to the search
 * hook.
 */
interface ProductPickerProps extends ProductTaker {
  visible: boolean;
  /** Searches and draws it ahead, for a screen that is likely to open it. */
  prepared?: boolean;
  /** Also called after a scan session that added something. */
  onDismiss: () => void;
  title?: string;
  /** The text that is searched first. */
  search?: string;
  /** Opens the camera in place of the keyboard. */
  scanFirst?: boolean;
  /** What opened the picker. */
  returnFocusRef?: FocusTarget;
}

/**
 * One shared array, so that an empty list keeps its identity between renders.
 */
const NONE: readonly ListedProduct[] = [];
const FIRST_SCREENFUL = 8;

/** Chooses a product of the catalogue by name, barcode or camera. It closes when its caller says so. */
export function ProductPicker({
  visible,
  prepared,
  onPick,
  onDismiss,
  title,
  search: searchedFirst,
  scanFirst = false,
  onScanAdd,
  returnFocusRef,
}: ProductPickerProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const isBilling = useBillingPath();
  const input = useRef<TextInput>(null);
  // The search is enabled only while the dialog is visible; prepared is passed separately, so that
  // the hook can tell a search made ahead from an open picker.
  const { soughtText, search, problem, clearProblem, recent, pick, lookUp, field } = useProductSearch({
    enabled: visible,
    ahead: prepared,
    searchedFirst,
    unknownBarcode: 'catalog.picker.unknownBarcode',
    // The keyboard goes before the caller hears of the pick, so it doesn't stay up over whatever
    // the caller shows next.
    onPick: (product, packId) => {
      Keyboard.dismiss();
      onPick(product, packId);
    },
    onScanAdd,
  });

  // A 403 means that this user may not search the catalogue. It gets a state of its own below, in
  // place of the general error note.
  const isDenied = search.error instanceof ApiError && search.error.status === 403;
  // Before the first answer there is no list, and after a refusal none may show, so both cases
  // fall back to NONE.
  const found = (!isDenied && search.found) || NONE;
  // Recent products show only while the field is blank; spaces alone count as blank.
  const picks = isDenied || soughtText.trim() ? NONE : recent;
  // A problem from a lookup goes before a search error. A refusal gives null here, or it would be
  // told twice.
  const failure = problem ?? (isDenied ? null : search.error?.message);

  /** Where it stands ready, a scanner fills the bill without opening it. */
  useScansTaken((code) => void lookUp(code, true), { isReady: prepared && !visible });

  /** The product was picked, but the picker closed before it turned out that it can't be had: a toast says it. */
  const passOn = useEffectEvent(clearProblem);
  // Both conditions matter: a problem that arises in an open picker stays in its note, and a
  // hidden picker without one has nothing to pass on. As an effect event, passOn sees the latest
  // clearProblem without being a dependency.
  useEffect(() => {
    if (!visible && problem) passOn();
  }, [visible, problem]);

  // Enter in the field leads here. When a typed barcode leads to no pick, the focus returns to the
  // field so that the number can be corrected; after a name the focus is left alone. Scans call
  // lookUp directly and mark their text as a barcode.
  const lookUpTyped = async (text: string) => {
    const isPicked = await lookUp(text);
    if (!isPicked && looksLikeBarcode(codeBehindSearch(text))) input.current?.focus();
  };

  // Used by the close action and after a scan session that added something. The problem is cleared
  // because the component can stay mounted while hidden and would show the old message when it
  // opens again.
  const close = () => {
    Keyboard.dismiss();
    clearProblem();
    onDismiss();
  };

  // With a blank field, recent products and catalogue results can stand together, and only then
  // does the second list need a title. The "no match" state needs an empty answer without an
  // error, so it doesn't appear while the first answer is pending. Old results stay, dimmed, while
  // a newer search runs.
  return (
    <AppDialog
      picker
      scroll
      fill
      visible={visible}
      prepared={prepared}
      title={title ?? t('catalog.picker.title')}
      cancelLabel={t('common.actions.close')}
      onDismiss={close}
      returnFocusRef={returnFocusRef}
      header={
        <>
          <AppSearch
            {...field}
            ref={input}
            placeholder={t('catalog.picker.search')}
            autoFocus={!scanFirst}
            scanOnMount={scanFirst}
            onSubmitEditing={(text) => void lookUpTyped(text)}
            onScan={(code) => void lookUp(code, true)}
            onScanSessionEnd={(added) => added > 0 && close()}
            testID="product-picker-search"
          />
          <TopProgress visible={field.loading} still={isBilling} />
        </>
      }
    >
      {isDenied && <ErrorState compact offline={false} title={t('catalog.picker.denied')} />}
      {failure && (
        <InfoNote compact tone="error" accessibilityLiveRegion="polite">
          {failure}
        </InfoNote>
      )}
      {picks.length > 0 && (
        <PickerGroup
          title={t('catalog.picker.recent')}
          products={picks}
          onPick={pick}
          testID="product-picker-recent"
        />
      )}
      {search.found?.length === 0 && !search.error && (
        <EmptyState
          compact
          icon="magnify-close"
          title={t('catalog.picker.noMatch')}
          body={t('catalog.picker.noMatchBody')}
        />
      )}
      {found.length > 0 && (
        <PickerGroup
          title={picks.length > 0 ? t('catalog.picker.fromCatalog') : undefined}
          products={found}
          outdated={search.searching}
          onPick={pick}
          testID="product-picker"
        />
      )}
      {found.length >= MOST_LISTED && (
        <Text variant="bodyMedium" style={[styles.more, { color: colors.onSurfaceVariant }]}>
          {t('catalog.picker.firstPage', { count: MOST_LISTED })}
        </Text>
      )}
    </AppDialog>
  );
}

/**
 * The array's identity matters: a new array with the same products counts as a new list and is
 * drawn in two steps again.
 */
interface PickerGroupProps {
  title?: string;
  products: readonly ListedProduct[];
  /** A newer search is on its way. */
  outdated?: boolean;
  onPick: (productId: string) => void;
  /** The beginning of each row's test identifier; the product's id follows. */
  testID: string;
}

/** Products to pick from. The first ones stand there at once, the others as soon as a slow phone has time for them. */
function PickerGroup({ title, products, outdated = false, onPick, testID }: PickerGroupProps) {
  // The deferred value starts as NONE and later lags behind each new array, so the comparison is
  // false in the urgent render and true in the deferred one. With 20 products, 8 rows are drawn
  // first and then all 20.
  const hasTime = useDeferredValue(products, NONE) === products;
  const listed = hasTime ? products : products.slice(0, FIRST_SCREENFUL);
  return (
    <View style={outdated && styles.outdated}>
      {title && <SectionHeader title={title} style={styles.header} />}
      <CardList divided={false}>
        {listed.map((product) => (
          <PickerRow key={product.id} product={product} onPick={onPick} testID={`${testID}-${product.id}`} />
        ))}
      </CardList>
    </View>
  );
}

interface PickerRowProps {
  product: ListedProduct;
  onPick: (productId: string) => void;
  testID: string;
}

/**
 * The pack name falls back to an empty string because localizeWord is given text here, and the
 * filter then drops empty parts so that no separator stands alone.
 */
function PickerRow({ product, onPick, testID }: PickerRowProps) {
  const { id, name, genericName, requiresPrescription } = product;
  return (
    <ListRow
      dense
      wordy={false}
      title={name}
      description={[genericName, localizeWord('packName', usualPackName(product) ?? '')]
        .filter(Boolean)
        .join(' · ')}
      trailing={requiresPrescription && <StatusChip size="sm" tone="info" label="Rx" />}
      onPress={() => onPick(id)}
      testID={testID}
    />
  );
}

const styles = StyleSheet.create({
  more: { textAlign: 'center' },
  header: { minHeight: 32, marginTop: 0 },
  outdated: { opacity: 0.5 },
});
