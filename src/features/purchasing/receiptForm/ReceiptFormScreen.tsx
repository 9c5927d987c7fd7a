import { DataScreen } from '@/components/states/DataScreen';
import { useScreenData } from '@/data/useScreenData';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import { loadForm } from './loadForm';
import { ReceiptForm } from './ReceiptForm';

/** Enters a supplier's bill as a draft, or corrects one. */
export function ReceiptFormScreen({ navigation, route }: ScreenProps<'ReceiptForm'>) {
  const t = useT();
  const { api, branch } = useAuth();
  const form = useScreenData(() => loadForm(api, branch?.branchId ?? '', route.params));
  const isEditing = Boolean(route.params?.id);
  useHeaderTitle(navigation, t('purchasing.receiptForm.editTitle'), isEditing);

  if (!form.data) {
    return <DataScreen testID="receipt-form-screen" query={form} skeleton="form" maxWidth="form" />;
  }
  return (
    <ReceiptForm
      loaded={form.data}
      onSupplierAdded={(supplier) =>
        form.setData((data) => data && { ...data, suppliers: [...data.suppliers, supplier] })
      }
      navigation={navigation}
      route={route}
    />
  );
}
