/*
 * Shows the product whose id the route carries, as its own page.
 */
import type { ScreenProps } from '@/navigation/routes';

import { ProductDetail } from './ProductDetail';

export function ProductDetailScreen({ navigation, route }: ScreenProps<'ProductDetail'>) {
  return <ProductDetail id={route.params.id} navigation={navigation} />;
}
