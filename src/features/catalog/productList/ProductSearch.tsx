/*
 * Searches the product list as the user types and, when a barcode is scanned or submitted, asks
 * the server for the one product behind it. A hit clears the search and opens the product. A miss
 * leaves a notice, which can offer to add a new product with what was scanned. Typing again or a
 * new lookup takes the notice away.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { ApiError } from '@/api/ApiError';
import { AppButton } from '@/components/buttons/AppButton';
import { FormError } from '@/components/feedback/FormError';
import { outcomeOf } from '@/data/outcomeOf';
import { useScansTaken } from '@/devices/scanning/useScansTaken';
import { AppSearch } from '@/devices/search/AppSearch';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

import type { FilteredProducts } from './useProductFilters';
import { codeBehindSearch, findBarcode, looksLikeBarcode } from '../products/barcode';

interface ProductSearchProps {
  products: FilteredProducts;
  onOpen: (id: string) => void;
  navigation: ScreenProps<'Sections'>['navigation'];
}

/** Finds products by name, barcode or camera; what nobody knows yet can be added from here. */
export function ProductSearch({ products, onOpen, navigation }: ProductSearchProps) {
  const t = useT();
  const { can } = useAuth();
  const { search, setSearch, query } = products;

  // Uses `setNotice` from the hook that is called after it; this works because it runs only once a
  // lookup or scan has found something.
  const openScanned = (id: string) => {
    setSearch('');
    setNotice(null);
    onOpen(id);
  };
  const { notice, setNotice, lookUp } = useBarcodeLookup({ navigation, onFound: openScanned });
  // These scans go straight to the lookup, so the text of an earlier search is cleared first.
  useScansTaken((code) => {
    setSearch('');
    void lookUp(code);
  });

  return (
    <>
      <AppSearch
        value={search}
        onChangeText={(text) => {
          // An old notice is about an earlier code and would mislead beside new text.
          setSearch(text);
          setNotice(null);
        }}
        onSubmitEditing={(text) => {
          // All submitted text is looked up, but only what looks like a barcode leaves the field;
          // a name stays there as the search.
          const code = codeBehindSearch(text);
          if (looksLikeBarcode(code)) setSearch('');
          void lookUp(code);
        }}
        onScan={(code) => {
          // The code stays in the field as a search until the lookup finds its product and
          // `openScanned` clears it.
          setSearch(code);
          void lookUp(code);
        }}
        onScanProduct={openScanned}
        onScanReadName={(name) =>
          setNotice({ message: t('scanner.readNotInProducts', { name }), newProduct: { name } })
        }
        placeholder={t('catalog.list.search')}
        loading={query.switching}
        scannerHint
        voice
        testID="product-search"
      />
      {notice && (
        <View style={styles.notice}>
          <FormError message={notice.message} testID="product-scan-notice" />
          {can('catalog.manage') && notice.newProduct && (
            <AppButton
              variant="tonal"
              icon="plus"
              title={t('catalog.list.addScanned')}
              onPress={() => navigation.navigate('ProductForm', notice.newProduct)}
              testID="product-add-scanned"
            />
          )}
        </View>
      )}
    </>
  );
}

/** What a scan has not found, and what a new product could take over from it. */
interface ScanNotice {
  message: string;
  /**
   * Handed to the product form as it is, so it holds either a barcode or a name, never both.
   */
  newProduct?: { barcode: string } | { name: string };
}

interface Lookup {
  navigation: { isFocused: () => boolean };
  onFound: (productId: string) => void;
}

/** Opens the product that has a barcode. Only the last lookup counts, and only while the list is in front. */
function useBarcodeLookup({ navigation, onFound }: Lookup) {
  const { api } = useAuth();
  const [notice, setNotice] = useState<ScanNotice | null>(null);
  // A ref, because a lookup that is still waiting must see the newest number and not the one of
  // its own render.
  const latest = useRef(0);

  const lookUp = async (typed: string) => {
    const code = typed.trim();
    // Blank input changes nothing: a notice stays, and a lookup under way still counts.
    if (!code) return;
    latest.current += 1;
    const number = latest.current;
    setNotice(null);
    const { result, failure } = await outcomeOf(() => findBarcode(api, code));
    // If a second scan comes while the first is waiting, `latest` is 2 and the first still holds
    // 1, so its late answer is dropped. The focus check keeps an answer from opening a product
    // over another screen.
    if (number !== latest.current || !navigation.isFocused()) return;
    if (!failure) {
      onFound(result.productId);
    } else if (looksLikeBarcode(code)) {
      // Only a 404 says that no product has this code. After another failure one may well exist,
      // so the message shows without the offer to add it.
      const isUnknown = failure instanceof ApiError && failure.status === 404;
      setNotice({ message: failure.message, newProduct: isUnknown ? { barcode: code } : undefined });
    }
  };

  return { notice, setNotice, lookUp };
}

const styles = StyleSheet.create({
  notice: { gap: spacing.sm },
});
