import { DataScreen } from '@/components/states/DataScreen';
import { useScreenData } from '@/data/useScreenData';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import { ReturnForm } from './ReturnForm';
import { fetchReceipt } from '../receipts/goodsReceipt';

/** Sends goods of one receipt back to their supplier. */
export function PurchaseReturnFormScreen({ navigation, route }: ScreenProps<'PurchaseReturnForm'>) {
  const { api } = useAuth();
  const receipt = useScreenData(() => fetchReceipt(api, route.params.receiptId));
  if (!receipt.data) {
    return <DataScreen testID="return-form-screen" query={receipt} skeleton="form" maxWidth="form" />;
  }
  return (
    <ReturnForm
      receipt={receipt.data}
      onRefused={() => void receipt.reload()}
      navigation={navigation}
      route={route}
    />
  );
}
