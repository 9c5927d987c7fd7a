import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { FormError } from '@/components/feedback/FormError';
import { useScansTaken } from '@/devices/scanning/useScansTaken';
import { AppSearch } from '@/devices/search/AppSearch';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

import { useBarcodeLookup } from './useBarcodeLookup';
import type { ProductList } from './useProductList';
import { codeBehindSearch, looksLikeBarcode } from '../products/barcode';

interface ProductSearchProps {
  products: ProductList;
  onOpen: (id: string) => void;
  navigation: ScreenProps<'Sections'>['navigation'];
}

/** Finds products by name, barcode or camera; what nobody knows yet can be added from here. */
export function ProductSearch({ products, onOpen, navigation }: ProductSearchProps) {
  const t = useT();
  const { can } = useAuth();
  const { search, setSearch, query } = products;

  const openScanned = (id: string) => {
    setSearch('');
    setNotice(null);
    onOpen(id);
  };
  const { notice, setNotice, lookUp } = useBarcodeLookup({ navigation, onFound: openScanned });
  useScansTaken((code) => {
    setSearch('');
    void lookUp(code);
  });

  return (
    <>
      <AppSearch
        value={search}
        onChangeText={(text) => {
          setSearch(text);
          setNotice(null);
        }}
        onSubmitEditing={(text) => {
          const code = codeBehindSearch(text);
          if (looksLikeBarcode(code)) setSearch('');
          void lookUp(code);
        }}
        onScan={(code) => {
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

const styles = StyleSheet.create({
  notice: { gap: spacing.sm },
});
