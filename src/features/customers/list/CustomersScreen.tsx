import { useEffect, useEffectEvent } from 'react';

import { QuickActionTile } from '@/components/cards/QuickActionTile';
import { MasterDetail } from '@/components/layout/MasterDetail';
import { useMasterDetail } from '@/components/layout/useMasterDetail';
import { useT } from '@/i18n/useLanguage';
import { hasScreen } from '@/navigation/openScreen';
import type { RecordNavigation, ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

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
          ways={<Ways navigation={navigation} />}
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

const WAYS = [
  { route: 'Receivables', text: 'receivables', icon: 'cash-clock', tone: 'rose' },
  { route: 'Refills', text: 'refills', icon: 'pill', tone: 'teal' },
  {
    route: 'CustomerImport',
    text: 'import',
    icon: 'account-multiple-plus-outline',
    tone: 'teal',
    right: 'customers.manage',
  },
  {
    route: 'CustomerInsights',
    text: 'insights',
    icon: 'account-heart-outline',
    tone: 'plum',
    right: 'ai.customer_insights',
  },
] as const;

/** What else there is to do about customers. */
function Ways({ navigation }: { navigation: RecordNavigation }) {
  const t = useT();
  const { can } = useAuth();
  return WAYS.filter((way) => (!('right' in way) || can(way.right)) && hasScreen(way.route)).map(
    ({ route, text, icon, tone }) => (
      <QuickActionTile
        key={route}
        layout="row"
        icon={icon}
        tone={tone}
        label={t(`customers.list.${text}`)}
        description={t(`customers.list.${text}Body`)}
        onPress={() => navigation.navigate(route)}
        testID={`customers-${text}`}
      />
    ),
  );
}
