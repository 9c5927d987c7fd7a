import type { ScreenRoute } from '@/navigation/routes';

import { ProductDetailScreen } from './productPage/ProductDetailScreen';
import type { Product } from './products/product';

declare global {
  namespace ReactNavigation {
    interface RootParamList {
      ProductDetail: { id: string };
      /** A product to edit, or what a new one starts from. */
      ProductForm: { product: Product; focus?: 'hsn' } | { barcode: string } | { name: string } | undefined;
    }
  }
}

export const CATALOG_SCREENS: readonly ScreenRoute[] = [
  {
    name: 'ProductDetail',
    title: 'Product',
    get component() {
      return ProductDetailScreen;
    },
  },
];
