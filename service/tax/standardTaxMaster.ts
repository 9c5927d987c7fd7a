/*
 * Gives a new business its first HSN codes and GST rules from a fixed list. Each entry becomes a
 * code, and its `rate` and `before` decide how many rules follow: none, one from the start of GST,
 * or two that meet where the rates changed. Codes and rules are tied by the id from `hsnCodeId`,
 * the same one that rate lookups build, so both have to come from that function.
 */
import { GST_BEGAN } from '@/features/setup/taxMaster/gstRateRule';
import { addDays } from '@/format/dates';

import { hsnCodeId } from './hsnCode';
import type { State } from '../records/state';

/** The code under which delivery is billed. */
export const DELIVERY_SAC = '996813';

/**
 * With `rate` alone, one rule runs from the start of GST without an end. With `before` as well
 * there are two: for 3004, 12% up to 21 September 2025 and 5% from the 22nd.
 */
interface StandardCode {
  code: string;
  description: string;
  /** In percent, 0 where it is nil-rated; without it the heading above decides. */
  rate?: number;
  /** Until the rates changed in September 2025. */
  before?: number;
}

/**
 * An entry without a rate relies on its heading being in the list: 30041090 finds nothing under
 * 300410 and gets the 5% of 3004. Taking 3004 out would leave such entries untaxable.
 */
const CODES: StandardCode[] = [
  { code: '3004', description: 'Medicaments, packed for retail sale', rate: 5, before: 12 },
  { code: '30041090', description: 'Medicaments with penicillins, packed for retail sale' },
  { code: '30042099', description: 'Medicaments with other antibiotics, packed for retail sale' },
  { code: '30043110', description: 'Insulin injections' },
  { code: '30043190', description: 'Other medicaments with insulin, packed for retail sale' },
  { code: '30043200', description: 'Medicaments with corticosteroids, packed for retail sale' },
  { code: '30045090', description: 'Medicaments with vitamins, packed for retail sale' },
  { code: '30049011', description: 'Ayurvedic medicaments, packed for retail sale' },
  { code: '30049099', description: 'Other medicaments, packed for retail sale', rate: 5, before: 12 },
  { code: '30059040', description: 'Wadding, gauze and bandages', rate: 5, before: 12 },
  { code: '33049910', description: 'Face creams', rate: 18 },
  { code: '38089400', description: 'Disinfectants', rate: 18 },
  { code: '38221990', description: 'Diagnostic reagents', rate: 5, before: 12 },
  { code: '63079090', description: 'Made-up textile articles', rate: 5 },
  { code: '90183100', description: 'Syringes', rate: 5, before: 12 },
  { code: '90251910', description: 'Clinical thermometers', rate: 5, before: 18 },
  { code: '96190010', description: 'Sanitary towels', rate: 0 },
  { code: '96190030', description: 'Napkins for babies', rate: 5, before: 12 },
  { code: DELIVERY_SAC, description: 'Local delivery services', rate: 18 },
];

const RATES_CHANGED = '2025-09-22';

/** The tax master of a new business, with the rates of what a pharmacy sells every day. */
export function standardTaxMaster(state: State, organizationId: string): void {
  for (const { code, description, rate, before } of CODES) {
    const id = hsnCodeId(organizationId, code);
    state.hsnCodes.put({ id, organizationId, code, description });

    // The first day is part of the id, which keeps the two rules of one code apart. Two rules of a
    // code with the same first day would share an id.
    const add = (ratePercent: number, effectiveFrom: string, effectiveTo: string | null, source: string) =>
      state.gstRateRules.put({
        id: `${id}-${effectiveFrom}`,
        organizationId,
        hsnCodeId: id,
        version: 1,
        treatment: ratePercent > 0 ? 'Taxable' : 'NilRated',
        ratePercent,
        cessPercent: 0,
        effectiveFrom,
        effectiveTo,
        sourceReference: source,
        verifiedBy: 'Tarvelo',
        verifiedOn: addDays(RATES_CHANGED, 2),
        notes: null,
      });
    // Both ends of a rule count as in force, so the old one has to stop the day before the change;
    // otherwise two rules would cover 22 September.
    if (before) add(before, GST_BEGAN, addDays(RATES_CHANGED, -1), 'Notification 1/2017, Central Tax (Rate)');
    // Compared with undefined because 0 is a real rate: 96190010 needs its nil-rated rule, or it
    // would count as having no rate.
    if (rate === undefined) continue;
    if (before) add(rate, RATES_CHANGED, null, 'Notification 9/2025, Central Tax (Rate)');
    else add(rate, GST_BEGAN, null, 'Notification 1/2017, Central Tax (Rate)');
  }
}
