import type { ComponentType } from 'react';

import { BillingScreen } from '@/features/billing/BillingScreen';
import { CatalogScreen } from '@/features/catalog/routes';
import { HomeScreen } from '@/features/home/HomeScreen';
import { MoreScreen } from '@/features/more/MoreScreen';
import { StockHomeScreen } from '@/features/stock/routes';

export type SectionName = 'Home' | 'Billing' | 'Products' | 'Stock' | 'More';

interface Section {
  name: SectionName;
  /** What the user must be allowed to do; every signed-in user sees a section without it. */
  permission?: string;
  readonly component: ComponentType<never>;
}

/** The tabs at the foot of a phone and at the side of a tablet, in order. */
export const SECTIONS: readonly Section[] = [
  {
    name: 'Home',
    get component() {
      return HomeScreen;
    },
  },
  {
    name: 'Billing',
    permission: 'sales.view',
    get component() {
      return BillingScreen;
    },
  },
  {
    name: 'Products',
    permission: 'catalog.view',
    get component() {
      return CatalogScreen;
    },
  },
  {
    name: 'Stock',
    permission: 'inventory.view',
    get component() {
      return StockHomeScreen;
    },
  },
  {
    name: 'More',
    get component() {
      return MoreScreen;
    },
  },
];
