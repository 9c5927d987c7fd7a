import { needsPharmacist } from '@/features/catalog/products/schedules';

import { SOURCES, type SaleLine } from './checkSale';
import { scheduleName } from '../catalog/product';
import { refuse } from '../server/refuse';

/** A scheduled medicine that was heard or read by a machine has to be looked at by a pharmacist. */
export function checkDispensing(lines: SaleLine[], canDispense: boolean): void {
  for (const { number: n, product, source } of canDispense ? [] : lines) {
    if (!source || !needsPharmacist(product)) continue;
    refuse('sales.pharmacist_confirmation_required', {
      values: {
        n,
        productName: product.name,
        scheduleName: scheduleName(product),
        sourceWords: SOURCES[source],
      },
    });
  }
}
