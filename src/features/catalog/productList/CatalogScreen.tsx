/*
 * Puts the product list and the chosen product's page side by side, or opens the page as a screen
 * of its own where there is no room. The filtered products live here because both sides need them:
 * a change on the page reloads the list, and a bulk change in the list is passed on to the page
 * through a counter.
 */
import { useState } from 'react';

import { MasterDetail } from '@/components/layout/MasterDetail';
import { useMasterDetail } from '@/components/layout/useMasterDetail';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';

import { ProductList } from './ProductList';
import { useProductFilters } from './useProductFilters';
import { ProductDetail } from '../productPage/ProductDetail';

/** Every medicine that the pharmacy sells; on a tablet with the page of the chosen one beside the list. */
export function CatalogScreen({ navigation }: ScreenProps<'Sections'>) {
  const t = useT();
  const products = useProductFilters();
  // Only the fact that the number changes matters: it tells the open page that its product may
  // have been changed from the list.
  const [bulkChanges, setBulkChanges] = useState(0);
  const { selectedId, open } = useMasterDetail({
    openAlone: (id) => navigation.navigate('ProductDetail', { id }),
  });

  const reloadAll = () => {
    void products.query.reload();
    setBulkChanges((count) => count + 1);
  };

  // The page is keyed by the product's id, so choosing another product starts a fresh page and
  // carries no state over from the last one.
  return (
    <MasterDetail
      testID="catalog-screen"
      list={
        <ProductList
          products={products}
          openId={selectedId}
          onOpen={open}
          onBulkChange={reloadAll}
          navigation={navigation}
        />
      }
      detail={
        selectedId ? (
          <ProductDetail
            key={selectedId}
            id={selectedId}
            navigation={navigation}
            embedded
            bulkChanges={bulkChanges}
            onChange={products.query.reload}
          />
        ) : null
      }
      emptyDetail={{
        icon: 'pill',
        title: t('catalog.list.chooseTitle'),
        body: t('catalog.list.chooseBody'),
      }}
    />
  );
}
