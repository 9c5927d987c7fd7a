import { useEffect, useEffectEvent } from 'react';

import { MasterDetail } from '@/components/layout/MasterDetail';
import { useMasterDetail } from '@/components/layout/useMasterDetail';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';

import { CustomerList } from './CustomerList';
import { CustomerDetail } from '../account/CustomerDetail';

/** Everybody who has an account with the pharmacy; on a tablet with the page of the chosen one beside the list. */
export function CustomersScreen({ navigation, route }: ScreenProps<'Customers'>) {
  const t = useT();
  const { selectedId, open, twoPane } = useMasterDetail({
    openAlone: (id) => navigation.navigate('CustomerDetail', { id }),
  });

  const selectId = route.params?.selectId;
  const openSaved = useEffectEvent((id: string) => {
    navigation.setParams({ selectId: undefined });
    open(id);
  });
  useEffect(() => {
    if (selectId) openSaved(selectId);
  }, [selectId]);

  return (
    <MasterDetail
      testID="customers-screen"
      list={
        <CustomerList
          openId={selectedId}
          onOpen={open}
          onAdd={(begun) =>
            navigation.navigate('CustomerForm', { ...begun, ...(twoPane && { fromSplit: true }) })
          }
          navigation={navigation}
        />
      }
      detail={
        selectedId ? (
          <CustomerDetail key={selectedId} id={selectedId} navigation={navigation} embedded />
        ) : null
      }
      emptyDetail={{
        icon: 'account-outline',
        title: t('customers.list.selectTitle'),
        body: t('customers.list.selectBody'),
      }}
    />
  );
}
