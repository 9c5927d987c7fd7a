import { BillingPath } from '@/components/motion/BillingPath';
import { DataScreen } from '@/components/states/DataScreen';
import { useScreenData } from '@/data/useScreenData';
import { fetchPaymentMethods } from '@/features/setup/paymentMethods/paymentMethod';
import { useT } from '@/i18n/useLanguage';
import { leaveForm } from '@/navigation/leaveForm';
import type { ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import { ReturnForm } from './ReturnForm';
import { fetchInvoice } from '../invoices/salesInvoice';

/** Takes goods back against a bill. */
export function SalesReturnFormScreen({ navigation, route }: ScreenProps<'SalesReturnForm'>) {
  const t = useT();
  const { api } = useAuth();
  const { invoiceId } = route.params;
  const form = useScreenData(async () => {
    const [invoice, methods] = await Promise.all([fetchInvoice(api, invoiceId), fetchPaymentMethods(api)]);
    return { invoice, methods };
  }, [invoiceId]);
  const number = form.data?.invoice.number;
  useHeaderTitle(navigation, number && t('invoices.returns.title', { number }));

  return (
    <BillingPath>
      {form.data ? (
        <ReturnForm
          query={form}
          {...form.data}
          navigation={navigation}
          onSaved={({ id }) => leaveForm({ navigation, route }, 'SalesReturnDetail', { id, justSaved: true })}
        />
      ) : (
        <DataScreen query={form} skeleton="form" maxWidth="form" />
      )}
    </BillingPath>
  );
}
