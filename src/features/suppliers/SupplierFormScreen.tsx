/*
 * Gives a supplier's page a screen of its own; the route may bring no parameters, and then
 * SupplierDetail gets neither id nor prefill.
 */
import { leaveForm } from '@/navigation/leaveForm';
import type { ScreenProps } from '@/navigation/routes';

import { SupplierDetail } from './SupplierDetail';

export function SupplierFormScreen({ navigation, route }: ScreenProps<'SupplierForm'>) {
  const { id, prefill } = route.params ?? {};
  return (
    <SupplierDetail
      id={id}
      prefill={prefill}
      navigation={navigation}
      onClose={() => leaveForm({ navigation, route })}
    />
  );
}
