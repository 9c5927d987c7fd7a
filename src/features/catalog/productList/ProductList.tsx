import { View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { FormError } from '@/components/feedback/FormError';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { Fab } from '@/components/layout/Fab';
import { FilterChips } from '@/components/lists/FilterChips';
import { ListHeaderFrame } from '@/components/lists/ListHeaderFrame';
import { PagedFooter } from '@/components/lists/PagedFooter';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { AppSearch } from '@/devices/search/AppSearch';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import type { ProductFilter } from './productFilters';
import { ProductRow } from './ProductRow';
import { useBarcodeLookup } from './useBarcodeLookup';
import type { ProductList as Products } from './useProductList';
import { looksLikeBarcode } from '../products/barcode';

interface ProductListProps {
  products: Products;
  /** The product whose page stands beside the list. */
  openId: string | null;
  onOpen: (id: string) => void;
  navigation: ScreenProps<'Sections'>['navigation'];
}

const FILTERS = [
  { value: 'all', text: 'filterAll' },
  { value: 'hsn', text: 'filterHsn' },
  { value: 'rx', text: 'filterRx' },
  { value: 'inactive', text: 'filterInactive' },
] as const;

export function ProductList({ products, openId, onOpen, navigation }: ProductListProps) {
  const t = useT();
  const { can } = useAuth();
  const { search, setSearch, filter, setFilter, counts, loaded, shown, totalCount, query } = products;
  const canManage = can('catalog.manage');

  const openScanned = (id: string) => {
    setSearch('');
    setNotice(null);
    onOpen(id);
  };
  const { notice, setNotice, lookUp } = useBarcodeLookup({ navigation, onFound: openScanned });

  return (
    <DataScreen
      testID="product-list"
      query={query}
      refreshable
      contentGap={0}
      header={
        <ListHeaderFrame>
          <AppSearch
            value={search}
            onChangeText={(text) => {
              setSearch(text);
              setNotice(null);
            }}
            onSubmitEditing={(text) => {
              if (looksLikeBarcode(text)) setSearch('');
              void lookUp(text);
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
            <View>
              <FormError message={notice.message} testID="product-scan-notice" />
              {canManage && notice.newProduct && (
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
          <FilterChips
            scroll
            accessibilityLabel={t('catalog.list.filterLabel')}
            options={FILTERS.map(({ value, text }) => ({
              value,
              label: t(`catalog.list.${text}`),
              count: counts[value],
            }))}
            value={filter}
            onChange={setFilter}
            testID="product-filter"
          />
        </ListHeaderFrame>
      }
      fab={
        canManage && (
          <Fab
            icon="plus"
            label={t('catalog.list.add')}
            onPress={() => navigation.navigate('ProductForm')}
            testID="product-add"
          />
        )
      }
      listKey={`${products.term} ${filter}`}
      list={{
        data: shown,
        keyExtractor: ({ id }) => id,
        renderItem: ({ item, index }) => (
          <ProductRow
            product={item}
            first={index === 0}
            last={index === shown.length - 1}
            isOpen={item.id === openId}
            onOpen={onOpen}
          />
        ),
        ListHeaderComponent:
          loaded.some(({ incomplete }) => incomplete) && (filter === 'all' || filter === 'hsn') ? (
            <InlineBanner
              tone="warning"
              message={t('catalog.list.hsnBanner')}
              action={
                filter === 'all'
                  ? { label: t('catalog.list.showThem'), onPress: () => setFilter('hsn') }
                  : undefined
              }
            />
          ) : null,
        ListEmptyComponent: <NoProducts products={products} canManage={canManage} />,
        ListFooterComponent: (
          <PagedFooter
            loaded={loaded.length}
            total={totalCount}
            filtered={filter !== 'all'}
            noun={t('catalog.list.noun')}
            busy={products.loadingMore}
            error={products.moreError}
            onLoadMore={() => void products.loadMore()}
            testID="product-more"
          />
        ),
      }}
    />
  );
}

const EMPTY: Record<
  Exclude<ProductFilter, 'all'>,
  { icon: string; text: 'hsnDone' | 'rxEmpty' | 'inactiveEmpty' }
> = {
  hsn: { icon: 'check-circle-outline', text: 'hsnDone' },
  rx: { icon: 'prescription', text: 'rxEmpty' },
  inactive: { icon: 'store-off-outline', text: 'inactiveEmpty' },
};

function NoProducts({ products, canManage }: { products: Products; canManage: boolean }) {
  const t = useT();
  const { loaded, term, filter, totalCount, setFilter, setSearch } = products;
  if (loaded.length === 0 && term) {
    return (
      <EmptyState
        icon="magnify-close"
        title={t('catalog.list.noMatchTitle')}
        body={t('catalog.list.noMatchBody')}
        actionLabel={t('catalog.list.clearSearch')}
        onAction={() => setSearch('')}
      />
    );
  }
  if (filter === 'all') {
    return (
      <EmptyState
        icon="pill"
        title={t('catalog.list.emptyTitle')}
        body={t(canManage ? 'catalog.list.emptyManage' : 'catalog.list.emptyView')}
      />
    );
  }
  const { icon, text } = EMPTY[filter];
  const isWhole = loaded.length >= totalCount;
  return (
    <EmptyState
      icon={icon}
      tone={filter === 'hsn' ? 'success' : undefined}
      title={t(`catalog.list.${text}Title`)}
      body={
        text === 'hsnDone'
          ? t(`catalog.list.hsnDone${isWhole ? 'All' : 'SoFar'}`)
          : t(`catalog.list.${text}Body`)
      }
      actionLabel={t('catalog.list.showAll')}
      onAction={() => setFilter('all')}
    />
  );
}
