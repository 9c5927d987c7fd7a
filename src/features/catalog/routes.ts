/*
 * Registers the catalogue's screens and the parameters each takes. Components are named by string
 * and come from a module that is imported through a function.
 */
import { SUPPLIER_SCREENS } from '@/features/suppliers/routes';
import { laterScreens } from '@/navigation/laterScreens';
import type { ScreenRoute } from '@/navigation/routes';

import type { Product } from './products/product';

declare global {
  namespace ReactNavigation {
    // Merges with the global interface of the same name, so other features can add their own
    // screens to it.
    interface RootParamList {
      ProductDetail: { id: string };
      CatalogImport: undefined;
      /** A product to edit, or what a new one starts from. */
      ProductForm: { product?: Product; focus?: 'hsn'; barcode?: string; name?: string } | undefined;
    }
  }
}

/**
 * The import sits in a function, so evaluating this module doesn't itself load the screens.
 */
const screen = laterScreens(() => import('./screens'));

/** The screen of the Products tab. */
export const CatalogScreen = screen('CatalogScreen');

export const CATALOG_SCREENS: readonly ScreenRoute[] = [
  { name: 'ProductDetail', title: 'Product', component: screen('ProductDetailScreen') },
  { name: 'ProductForm', title: 'Product details', component: screen('ProductFormScreen') },
  { name: 'CatalogImport', title: 'Import supplier list', component: screen('CatalogImportScreen') },
  ...SUPPLIER_SCREENS,
];
