import { fetchGstStates } from '@/components/fields/address';
import { DataScreen } from '@/components/states/DataScreen';
import { useScreenData } from '@/data/useScreenData';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import { fetchBranch } from './branch';
import { BranchForm } from './BranchForm';
import { fetchGstRegistrations } from '../registrations/gstRegistration';

/** A new branch, or one to look at and to edit. */
export function BranchFormScreen({ navigation, route }: ScreenProps<'BranchForm'>) {
  const t = useT();
  const { api } = useAuth();
  const id = route.params?.id;
  const page = useScreenData(async () => {
    const [branch, states, registrations] = await Promise.all([
      id ? fetchBranch(api, id) : null,
      fetchGstStates(api),
      fetchGstRegistrations(api),
    ]);
    return { branch, states, registrations };
  }, [id]);
  useHeaderTitle(navigation, id ? page.data?.branch?.name : t('setup.branchForm.newBranch'));

  if (page.data) return <BranchForm query={page} {...page.data} navigation={navigation} route={route} />;
  return <DataScreen testID="branch-form-screen" query={page} skeleton="form" maxWidth="splitForm" />;
}
