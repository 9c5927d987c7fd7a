import type { SubstituteLookup } from '@/features/substitutes/candidates/substitute';
import { todayIst } from '@/format/dates';

import { findSubstitutes } from './findSubstitutes';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import type { Service } from '../server/service';

/** What could be sold in place of a product: only what a pharmacist has confirmed or approved. */
export function substituteRoutes({ get }: Api, { state, now }: Service): void {
  const products = byId(state.products, 'product.not_found');

  get(
    '/catalog/products/:id/substitutes',
    'inventory.view',
    products,
    (product, { branch, language }): SubstituteLookup =>
      findSubstitutes(state, branch, product, { today: todayIst(now()), language }),
  );
}
