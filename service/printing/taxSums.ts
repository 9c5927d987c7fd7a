import type { Paise } from '@/format/money';

import type { PrintedSum } from './printedDocument';
import { toRupees } from '../money/amounts';
import type { State } from '../records/state';
import { isUnionTerritory } from '../setup/gstStates';

/** What a document has of one rate; the value is without GST. */
interface RatedPart {
  ratePercent: number;
  taxable: Paise;
  cgst: Paise;
  sgst: Paise;
  igst: Paise;
  cess?: Paise;
}

/**
 * The taxable value and the taxes of a document, rate by rate. What a document doesn't have is left out: IGST
 * within a state, rounding of a whole sum.
 */
export function taxSums(
  state: State,
  { branchId, roundOff }: { branchId: string; roundOff: number },
  parts: RatedPart[],
): PrintedSum[] {
  const ofState = isUnionTerritory(state.branches.get(branchId)?.stateCode) ? 'UTGST' : 'SGST';
  const rates = [...new Set(parts.map(({ ratePercent }) => ratePercent))].sort((a, b) => a - b);
  return [
    ...rates.flatMap((rate) => {
      const rated = parts.filter(({ ratePercent }) => ratePercent === rate);
      const sumOf = (figure: 'taxable' | 'cgst' | 'sgst' | 'igst' | 'cess') =>
        toRupees(rated.reduce((sum, { [figure]: paise = 0 }) => sum + paise, 0));
      return [
        { label: rate > 0 ? `Taxable at ${rate}%` : 'Exempt value', amount: sumOf('taxable') },
        { label: `CGST ${rate / 2}%`, amount: sumOf('cgst') },
        { label: `${ofState} ${rate / 2}%`, amount: sumOf('sgst') },
        { label: `IGST ${rate}%`, amount: sumOf('igst') },
        { label: 'Cess', amount: sumOf('cess') },
      ];
    }),
    { label: 'Round off', amount: roundOff },
  ].filter(({ amount }) => amount !== 0);
}
