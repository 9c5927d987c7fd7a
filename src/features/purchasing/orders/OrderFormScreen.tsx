import type { ApiClient } from '@/api/createApiClient';
import { DataScreen } from '@/components/states/DataScreen';
import { useScreenData } from '@/data/useScreenData';
import { fetchProducts } from '@/features/catalog/products/product';
import { fetchActiveSuppliers } from '@/features/suppliers/supplier';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import { OrderForm, type OrderFormData } from './OrderForm';
import { lineOf } from './orderFormLine';
import { fetchOrder } from './purchaseOrder';

/** Writes an order, or changes one that hasn't been sent. */
export function OrderFormScreen({ navigation, route }: ScreenProps<'OrderForm'>) {
  const t = useT();
  const { api } = useAuth();
  const { id } = route.params ?? {};
  const form = useScreenData(() => loadForm(api, id));
  useHeaderTitle(navigation, t('purchasing.orderForm.editTitle'), Boolean(id));

  if (!form.data) {
    return <DataScreen testID="order-form-screen" query={form} skeleton="form" maxWidth="form" />;
  }
  return <OrderForm loaded={form.data} navigation={navigation} route={route} />;
}

async function loadForm(api: ApiClient, id: string | undefined): Promise<OrderFormData> {
  const [suppliers, edited] = await Promise.all([fetchActiveSuppliers(api), id ? loadDraft(api, id) : null]);
  return { suppliers, edited };
}

async function loadDraft(api: ApiClient, id: string): Promise<OrderFormData['edited']> {
  const order = await fetchOrder(api, id);
  const products = await fetchProducts(
    api,
    order.lines.map(({ productId }) => productId),
  );
  const lines = order.lines.flatMap((line) => {
    const product = products.get(line.productId);
    return product ? [lineOf(line, product)] : [];
  });
  return { order, lines };
}
