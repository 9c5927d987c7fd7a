/*
 * Connects the route to AdjustmentDetail by passing on its id parameter and the navigation.
 */
import type { ScreenProps } from '@/navigation/routes';

import { AdjustmentDetail } from './AdjustmentDetail';

export function AdjustmentDetailScreen({ navigation, route }: ScreenProps<'AdjustmentDetail'>) {
  return <AdjustmentDetail id={route.params.id} navigation={navigation} />;
}
