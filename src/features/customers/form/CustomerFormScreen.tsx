import { CommonActions } from '@react-navigation/native';

import { fetchGstStates } from '@/components/fields/address';
import { DataScreen } from '@/components/states/DataScreen';
import { useScreenData } from '@/data/useScreenData';
import { useT } from '@/i18n/useLanguage';
import { leaveForm } from '@/navigation/leaveForm';
import type { ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import { CustomerForm } from './CustomerForm';
import { fetchCustomer, type Customer } from '../customer';

/** Adds a customer, or edits one. */
export function CustomerFormScreen({ navigation, route }: ScreenProps<'CustomerForm'>) {
  const t = useT();
  const { api } = useAuth();
  const { id, fromSplit, ...begun } = route.params ?? {};
  const form = useScreenData(async () => {
    const [customer, states] = await Promise.all([id ? fetchCustomer(api, id) : null, fetchGstStates(api)]);
    return { customer, states };
  }, [id]);

  const name = form.data?.customer?.name;
  const editTitle = name ? t('customers.form.editTitle', { name }) : t('customers.form.editCustomer');
  useHeaderTitle(navigation, id ? editTitle : t('customers.form.newCustomer'));

  /** An edited customer's page stands below the form already. */
  const showSaved = (saved: Customer) => {
    if (!id && !fromSplit) return leaveForm({ navigation, route }, 'CustomerDetail', { id: saved.id });
    const list = navigation.getState().routes.findLast((open) => open.name === 'Customers');
    if (fromSplit && list) {
      navigation.dispatch({ ...CommonActions.setParams({ selectId: saved.id }), source: list.key });
    }
    leaveForm({ navigation, route });
  };

  if (!form.data) return <DataScreen query={form} skeleton="form" maxWidth="form" />;
  return (
    <CustomerForm query={form} loaded={form.data} begun={begun} navigation={navigation} onSaved={showSaved} />
  );
}
