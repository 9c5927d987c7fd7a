/*
 * Shows the receipt whose id is in the route as a page, and leaves that route when the receipt
 * closes.
 */
import { leaveForm } from '@/navigation/leaveForm';
import type { ScreenProps } from '@/navigation/routes';

import { ReceiptDetail } from './ReceiptDetail';

export function ReceiptDetailScreen({ navigation, route }: ScreenProps<'ReceiptDetail'>) {
  return (
    <ReceiptDetail
      id={route.params.id}
      navigation={navigation}
      onClose={() => leaveForm({ navigation, route })}
    />
  );
}
