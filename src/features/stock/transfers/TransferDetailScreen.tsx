/*
 * Shows TransferDetail as a page of its own, with the id from the route.
 */
import type { ScreenProps } from '@/navigation/routes';

import { TransferDetail } from './TransferDetail';

export function TransferDetailScreen({ navigation, route }: ScreenProps<'TransferDetail'>) {
  return <TransferDetail id={route.params.id} navigation={navigation} />;
}
