import { DataScreen } from '@/components/states/DataScreen';
import { LockedScreen } from '@/components/states/LockedScreen';
import { useScreenData } from '@/data/useScreenData';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import { GroupForm } from './GroupForm';
import { fetchGroup } from './substitutionGroup';
import { canManageSubstitutes } from '../access';

/** Makes a group, or changes one. */
export function SubstitutionGroupFormScreen(screen: ScreenProps<'SubstitutionGroupForm'>) {
  const t = useT();
  return canManageSubstitutes(useAuth()) ? (
    <LoadedForm {...screen} />
  ) : (
    <LockedScreen
      title={t('substitutes.groups.formLockedTitle')}
      body={t('substitutes.groups.formLockedBody')}
      testID="group-form"
    />
  );
}

function LoadedForm({ navigation, route }: ScreenProps<'SubstitutionGroupForm'>) {
  const t = useT();
  const { api } = useAuth();
  const id = route.params?.id;
  const group = useScreenData(async () => (id ? fetchGroup(api, id) : null), [id]);
  useHeaderTitle(
    navigation,
    id ? (group.data?.name ?? t('substitutes.groups.group')) : t('substitutes.groups.newGroup'),
  );

  if (id && !group.data)
    return <DataScreen testID="group-form" query={group} skeleton="form" maxWidth="form" />;
  return <GroupForm query={group} group={group.data ?? null} navigation={navigation} route={route} />;
}
