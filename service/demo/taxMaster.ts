/*
 * Fills the demo pharmacy's tax master: a record for each code, and beside it the rate rules that
 * say which percentage held from when to when. A code has no rule, one open-ended rule, or a
 * closed rule followed by an open one, depending on which of its two rates the table gives. Rules
 * point to their code by its id.
 */
import { addDays } from '@/format/days';

import type { Demo } from './demo';
import { PHARMACY } from './organizations';
import { hsnCodeId } from '../tax/hsnCode';

/** The code under which delivery is billed. */
export const DELIVERY_SAC = '996813';

interface DemoCode {
  code: string;
  description: string;
  /** In percent, 0 where it is nil-rated; without it no rate is recorded. */
  rate?: number;
  /** Until the rates changed in September 2025. */
  before?: number;
}

const CODES: DemoCode[] = [
  { code: '3004', description: 'Medicaments, packed for retail sale', rate: 5, before: 12 },
  { code: '30049011', description: 'Ayurvedic medicaments, packed for retail sale' },
  { code: '30049099', description: 'Other medicaments, packed for retail sale', rate: 5, before: 12 },
  { code: '30059040', description: 'Wadding, gauze and bandages', rate: 5, before: 12 },
  { code: '33049910', description: 'Face creams' },
  { code: '38089400', description: 'Disinfectants', rate: 18 },
  { code: '38221990', description: 'Diagnostic reagents', rate: 5, before: 12 },
  { code: '63079090', description: 'Made-up textile articles', rate: 5 },
  { code: '90183100', description: 'Syringes', rate: 5, before: 12 },
  { code: '90251910', description: 'Clinical thermometers', rate: 5, before: 18 },
  { code: '96190010', description: 'Sanitary towels', rate: 0 },
  { code: '96190030', description: 'Napkins for babies', rate: 5, before: 12 },
  { code: DELIVERY_SAC, description: 'Local delivery services', rate: 18 },
];

const GST_BEGAN = '2017-07-01';
/**
 * First day of the new rates. The old rules end the day before, on 2025-09-21, so that no day has
 * two rates or none; the verification date, 2025-09-24, is counted from here too.
 */
const RATES_CHANGED = '2025-09-22';

export function demoTaxMaster({ state }: Demo): void {
  for (const { code, description, rate, before } of CODES) {
    const id = hsnCodeId(PHARMACY, code);
    state.hsnCodes.put({ id, organizationId: PHARMACY, code, description });

    // Rule ids join code and first day, which keeps the two rules of one code apart. A rate of 0
    // is recorded as nil-rated.
    const add = (ratePercent: number, effectiveFrom: string, effectiveTo: string | null, source: string) =>
      state.gstRateRules.put({
        id: `${code}-${effectiveFrom}`,
        organizationId: PHARMACY,
        hsnCodeId: id,
        version: 1,
        treatment: ratePercent > 0 ? 'Taxable' : 'NilRated',
        ratePercent,
        cessPercent: 0,
        effectiveFrom,
        effectiveTo,
        sourceReference: source,
        verifiedBy: 'Sharayu Kelkar, GST practitioner',
        verifiedOn: addDays(RATES_CHANGED, 2),
        notes: null,
      });
    // Code 3004 gets 12 percent from 2017-07-01 to 2025-09-21 here, then 5 percent from 2025-09-22
    // with no end.
    if (before) add(before, GST_BEGAN, addDays(RATES_CHANGED, -1), 'Notification 1/2017, Central Tax (Rate)');
    // Compared with undefined because 0 is a real rate: sanitary towels still get their rule,
    // while face creams get none.
    if (rate === undefined) continue;
    if (before) add(rate, RATES_CHANGED, null, 'Notification 9/2025, Central Tax (Rate)');
    else add(rate, GST_BEGAN, null, 'Notification 1/2017, Central Tax (Rate)');
  }
}
