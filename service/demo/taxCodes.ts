/*
 * Stores one tax code record for the demo pharmacy per row of a fixed table, each with a single
 * current rate and no dates.
 */
import type { Demo } from './demoPharmacy';
import { PHARMACY } from './organizations';
import { taxCodeId } from '../setup/taxCodes';

/** The code under which delivery is billed. */
export const DELIVERY_SAC = '996813';

const TAX_CODES: [code: string, description: string, ratePercent: number][] = [
  ['30049099', 'Medicaments, packed for retail sale', 5],
  ['30059040', 'Wadding, gauze and bandages', 5],
  ['38089400', 'Disinfectants', 18],
  ['38221990', 'Diagnostic reagents', 5],
  ['63079090', 'Made-up textile articles', 5],
  ['90183100', 'Syringes', 5],
  ['90251910', 'Clinical thermometers', 5],
  ['96190010', 'Sanitary towels', 0],
  ['96190030', 'Napkins for babies', 5],
  [DELIVERY_SAC, 'Local delivery services', 18],
];

export function demoTaxCodes({ state }: Demo): void {
  for (const [code, description, ratePercent] of TAX_CODES) {
    // The id is built from organization and code, so a code should stand in the table once.
    const id = taxCodeId(PHARMACY, code);
    state.taxCodes.put({ id, organizationId: PHARMACY, code, description, ratePercent });
  }
}
