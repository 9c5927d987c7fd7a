import { useState } from 'react';

import { MasterDetail } from '@/components/layout/MasterDetail';
import { useMasterDetail } from '@/components/layout/useMasterDetail';
import { pagePaths } from '@/components/lists/pagePaths';
import { usePagedList } from '@/components/lists/usePagedList';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import { OrderDetail } from './OrderDetail';
import { OrderList } from './OrderList';
import { ORDERS, USUAL_FILTER, type PurchaseOrderSummary } from './purchaseOrder';

/** What the branch has asked its suppliers for, first of all what still waits. */
export function OrdersScreen({ navigation }: ScreenProps<'Orders'>) {
  const t = useT();
  const { branch } = useAuth();
  const [filter, setFilter] = useState(USUAL_FILTER);
  const orders = usePagedList<PurchaseOrderSummary>(pagePaths(ORDERS, { branchId: branch?.branchId }));
  const { selectedId, open } = useMasterDetail({
    openAlone: (id) => navigation.navigate('OrderDetail', { id }),
  });

  return (
    <MasterDetail
      testID="orders-split"
      list={
        <OrderList
          orders={orders}
          filter={filter}
          onFilter={setFilter}
          openId={selectedId}
          onOpen={open}
          onAdd={() => navigation.navigate('OrderForm')}
        />
      }
      detail={
        selectedId ? (
          <OrderDetail
            key={selectedId}
            id={selectedId}
            navigation={navigation}
            embedded
            onChange={() => void orders.query.reload()}
          />
        ) : null
      }
      emptyDetail={{
        icon: 'clipboard-text-outline',
        title: t('purchasing.orders.selectTitle'),
        body: t('purchasing.orders.selectBody'),
      }}
    />
  );
}
