import { MasterDetail } from '@/components/layout/MasterDetail';
import { useMasterDetail } from '@/components/layout/useMasterDetail';
import { LockedScreen } from '@/components/states/LockedScreen';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import { GroupDetail } from './GroupDetail';
import { GroupList, useGroupList } from './GroupList';

/** Which products may replace one another; on a tablet with the page of the chosen group beside the list. */
export function SubstitutionGroupsScreen({ navigation }: ScreenProps<'SubstitutionGroups'>) {
  return useAuth().can('catalog.view') ? (
    <Groups navigation={navigation} />
  ) : (
    <LockedGroups testID="groups-screen" />
  );
}

export function SubstitutionGroupScreen({ navigation, route }: ScreenProps<'SubstitutionGroup'>) {
  return useAuth().can('catalog.view') ? (
    <GroupDetail id={route.params.id} navigation={navigation} />
  ) : (
    <LockedGroups testID="group-detail" />
  );
}

function Groups({ navigation }: Pick<ScreenProps<'SubstitutionGroups'>, 'navigation'>) {
  const t = useT();
  const groups = useGroupList();
  const { selectedId, open } = useMasterDetail({
    openAlone: (id) => navigation.navigate('SubstitutionGroup', { id }),
  });

  return (
    <MasterDetail
      testID="groups-split"
      list={
        <GroupList
          groups={groups}
          openId={selectedId}
          onOpen={open}
          onAdd={() => navigation.navigate('SubstitutionGroupForm')}
        />
      }
      detail={
        selectedId ? (
          <GroupDetail
            key={selectedId}
            id={selectedId}
            navigation={navigation}
            embedded
            onChange={() => void groups.query.reload()}
          />
        ) : null
      }
      emptyDetail={{
        icon: 'swap-horizontal',
        title: t('substitutes.groups.chooseTitle'),
        body: t('substitutes.groups.chooseBody'),
      }}
    />
  );
}

function LockedGroups({ testID }: { testID: string }) {
  const t = useT();
  return (
    <LockedScreen
      title={t('substitutes.groups.lockedTitle')}
      body={t('substitutes.groups.lockedBody')}
      testID={testID}
    />
  );
}
